#pragma once
#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kinds of battle.
NAMED_ENUM(GAME_MODE, NONE = 0, SCENARIO = 1, DUNGEON = 2, PVP = 3, RAID = 4, GOODNIGHT = 5, CAPSULEKINGDOM = 6,
           PLANET = 7, MINE_DEFENCE = 8, CAVE = 9);

}  // namespace App::Enum
