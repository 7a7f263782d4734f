#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// What can be bought for a cave run: rows of CaveBuffInfo.
NAMED_NUMBERS(CAVE_BOOSTER, POISON_RESIST = 101, SPEED = 201, STONE_BONUS = 301);

}  // namespace App::Enum
