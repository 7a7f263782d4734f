#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The saved weapon decks: three of the player's own and one for each mode.
NAMED_ENUM(DECK_SLOT, FIRST = 1, SECOND = 2, THIRD = 3, PVP = 1001, RETURN = 2001, RAID = 3001, MINE = 4001,
           CAVE = 5001);

}  // namespace App::Enum
