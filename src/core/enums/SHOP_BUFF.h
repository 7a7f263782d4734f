#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// What a bought shop item does: the Type column of the Shop table.
NAMED_NUMBERS(SHOP_BUFF, KARMA_UP = 1, MON_LVL_DOWN = 2, RAGE_TIME_UP = 3, RAGE_COOL_DOWN = 4, DANCE_RATE_UP = 5,
              DANCE_TIME_DOWN = 6, MOV_SPD_MOVE_UP = 7, MOV_SPD_OFFLINE_UP = 8, REBORN_STAGE_UP = 9, CHAR_LVL_UP = 10,
              TIME_SCALE_UP = 11, GOLD_BUY = 12, DANCE_MAX_JEM = 13, DANCE_AUTO_CLICK = 14, MOV_SPD_MOVE_UP_BUFF = 15,
              GOOD_NIGHT = 16, AUTO_LEVEL_UP = 17, REBORN_TICKET = 18, MISSION_BOX_RATE_UP = 19,
              MISSION_BOX_TICKET_RATE_UP = 20, MISSION_POWER_UP = 21, RAGE_TIME_UP_SCENARIO = 91);

}  // namespace App::Enum
