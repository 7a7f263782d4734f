#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whose buffs a dispel removes.
NAMED_ENUM(DISPELL_TARGET, SELF = 1, PLAYER_ALL = 2, ENEMY_SINGLE = 4);

}  // namespace App::Enum
