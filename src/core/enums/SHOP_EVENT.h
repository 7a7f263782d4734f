#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kinds of timed store event: the TypeID column of the Event table.
NAMED_ENUM(SHOP_EVENT, GOODS = 1, TICKET = 2, CONTENTS = 3, KARMA = 4, RAID_REWARD_UP = 5, RAID_HOLY_UP = 6,
           DUNGEON = 7, DOUBLE_KARMA = 9, EVENT_SHOP_OPEN = 10, EVENT_ASSET_DROP = 11, EVENT_LUCKY_COIN = 12,
           DAILY_COUNT = 13, VREL_WEB_CUSTOM_VIEW = 14);

}  // namespace App::Enum
