/*
 * Lists the fields that AckBase itself adds to a reply.
 */
#include "net/protocol/AckBase.h"

namespace App::Net {

FIELDS_OF(AckBase, result, _achieve);

}  // namespace App::Net
