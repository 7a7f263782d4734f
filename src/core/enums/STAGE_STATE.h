#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Where a stage stands.
NAMED_ENUM(STAGE_STATE, IDLE = 0, READY = 1, BATTLE = 2, END = 3, FAIL = 4, WAIT = 5, DANCE = 6, IMAGE = 7,
           RUN_AWAY = 8, PAUSE = 9, JUMP = 10, TIMEOUT = 11, RESULT = 12);

}  // namespace App::Enum
