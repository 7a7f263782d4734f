#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What an achievement counts.
NAMED_ENUM(ACHIEVE_TYPE, KILL_MON = 1, STAGE_CLR = 2, REBRON = 3, DANCE_TIME = 4, CHAR_LEVEL_UP = 5, CHAR_GRADE_UP = 6,
           GAIN_WEAPON = 7, ARM_LEVEL = 8, BUY_COSTUME = 9);

}  // namespace App::Enum
