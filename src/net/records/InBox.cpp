/*
 * Lists the serialized fields of a mail, including its rewards.
 */
#include "net/records/InBox.h"

namespace App::Net {

FIELDS_OF(InBox, gid, category, lang, title, body, state, date, uid, name, items);

}  // namespace App::Net
