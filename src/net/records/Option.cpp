/*
 * Lists the serialized fields of the account's options.
 */
#include "net/records/Option.h"

namespace App::Net {

FIELDS_OF(Option, _l, _b, _e, _p);

}  // namespace App::Net
