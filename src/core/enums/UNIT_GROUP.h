#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The side a unit is on.
NAMED_ENUM(UNIT_GROUP, NONE = 0, PLAYER = 1, ENEMY = 2, HELPER = 3, BATTLE_PET = 6, PET = 7);

}  // namespace App::Enum
