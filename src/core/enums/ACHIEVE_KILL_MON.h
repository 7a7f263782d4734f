#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a kill counts as for achievements.
NAMED_ENUM(ACHIEVE_KILL_MON, SMALL = 1, MIDIUM = 2, BOSS = 3, AIR = 4);

}  // namespace App::Enum
