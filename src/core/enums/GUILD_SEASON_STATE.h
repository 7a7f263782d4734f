#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The phases of a guild season.
NAMED_ENUM(GUILD_SEASON_STATE, NONE = 0, COLLECT = 1, CALCULATING = 2, REWARD = 3);

}  // namespace App::Enum
