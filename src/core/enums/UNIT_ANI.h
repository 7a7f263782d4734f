#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kinds of motion that a unit shows.
NAMED_ENUM(UNIT_ANI, NONE = 0, IDLE = 1, RUN = 2, DAMAGED = 3, DIE = 4, SKILL = 5, RUNAWAY = 6, DANCE = 7,
           SKILL_CAST = 8, SKILL_LOOP = 9, KNOCK_BACK = 10, CORVAYNE_JUMP = 11, STUN = 12);

}  // namespace App::Enum
