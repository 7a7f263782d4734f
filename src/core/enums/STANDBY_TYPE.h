#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a character outside the party does for it.
NAMED_ENUM(STANDBY_TYPE, GET_STONE = 1, RANDOM_SKILL = 2, STAGE_SKILL = 3);

}  // namespace App::Enum
