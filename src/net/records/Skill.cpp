#include "net/records/Skill.h"

namespace App::Net {

FIELDS_OF(Skill, idx, level);

}  // namespace App::Net
