#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a unit is doing.
NAMED_ENUM(UNIT_STATE, NONE = 0, IDLE = 1, MOVE = 2, ATTACK_BEGIN = 3, ATTACK_ING = 4, ATTACK_END = 5, ATTACK_DELAY = 6,
           DAMAGED = 7, DEAD = 8, RUN_AWAY = 9, DANCE = 10, STUN = 11, STAND_BY_IDLE = 12, STAND_BY_FORWARD = 13,
           STAND_BY_BACKWARD = 14, STAND_BY_SKILL = 15, STAND_BY_END = 16, RETURN_FIELD = 17, MOVE_NO_TARGET = 18,
           TUMBLE = 19);

}  // namespace App::Enum
