/*
 * Lists the members of the three report requests; their replies carry none.
 */
#include "net/operations/Reports.h"

namespace App::Net {

FIELDS_OF(AbuseAdd::Req, reason);
FIELDS_OF(GameException::Req, condition, stack);
FIELDS_OF(LastAccessInc::Req, type);

}  // namespace App::Net
