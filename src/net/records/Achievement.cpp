/*
 * Lists the JSON fields of one achievement's progress and level.
 */
#include "net/records/Achievement.h"

namespace App::Net {

FIELDS_OF(Achievement, mapID, idx, value, level);

}  // namespace App::Net
