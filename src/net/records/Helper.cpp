/*
 * Lists the serialized fields a helper adds to its character.
 */
#include "net/records/Helper.h"

namespace App::Net {

FIELDS_OF(Helper, lastDiaGen, count, progress);

}  // namespace App::Net
