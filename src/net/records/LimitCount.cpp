/*
 * Lists the serialized fields of the two ad-related daily records.
 */
#include "net/records/LimitCount.h"

namespace App::Net {

FIELDS_OF(LimitCount, type, date, count);
FIELDS_OF(AdFreeBoxOpenNum, type, date);

}  // namespace App::Net
