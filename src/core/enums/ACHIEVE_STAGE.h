#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Which stages count for an achievement.
NAMED_ENUM(ACHIEVE_STAGE, NORMAL = 1, DUNGEON = 2);

}  // namespace App::Enum
