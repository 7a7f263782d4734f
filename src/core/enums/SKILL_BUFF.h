#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The side effect of a hit.
NAMED_ENUM(SKILL_BUFF, NONE = 0, KNOCK_BACK_FAST = 1, BUFF = 2, KNOCK_BACK_MOTION = 3, STUN = 4);

}  // namespace App::Enum
