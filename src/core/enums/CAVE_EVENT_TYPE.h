#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What the party meets in a stretch of a cave: the EventType column of the CaveEvent table.
NAMED_ENUM(CAVE_EVENT_TYPE, NONE = 0, BOX = 1, BATTLE_NORMAL = 2, BATTLE_BOSS = 3, GAUGE = 4, HEAL = 5, LUCKY_COIN = 6,
           SHOP = 7, REVIVE = 8, RANDOM_EVENT = 9, FORK = 10);

}  // namespace App::Enum
