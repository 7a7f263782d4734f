#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kinds of line in the guild chat.
NAMED_ENUM(GUILD_MSG_TYPE, TEXT = 1, JOIN_REQ = 2, JOIN = 3, OUT = 4, QUIT = 5, ENTRUST = 11, EDIT_MEM = 12,
           APPROVE = 13, GOLDEN_BELL = 14, MIMIC_REWARD = 15, POTION_REQ = 16, KINGDOM_JACKPOT = 17, RAID_OPEN = 18,
           RAID_CANCEL = 19, RAID_KILL = 20, EDIT_INFO = 21, SHOP_BUY = 24);

}  // namespace App::Enum
