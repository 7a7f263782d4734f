/*
 * Registers the two fields behind MimicCandy and BoxID.
 */
#include "net/records/StageReward.h"

namespace App::Net {

FIELDS_OF(StageReward, _m, _b);

}  // namespace App::Net
