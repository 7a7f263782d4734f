/*
 * Registers the unit's stored fields; the model tag is not among them.
 */
#include "net/records/Unit.h"

namespace App::Net {

FIELDS_OF(Unit, idx, grade, level, costume, active);

}  // namespace App::Net
