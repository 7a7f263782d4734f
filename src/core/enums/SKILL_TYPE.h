#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What the hits of a skill do.
NAMED_ENUM(SKILL_TYPE, NEAR = 1, PROJECTILE = 2, SUMMON = 3, MOVE_ATTACK = 4, BUFF = 5, MOVE_BACK_AND_BUFF = 6,
           RUN_ATTACK = 7, DISPEL = 8);

}  // namespace App::Enum
