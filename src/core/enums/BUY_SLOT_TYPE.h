#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What MINE_DEFENCE_BUY_SLOT_ITEM_PANEL offers.
NAMED_ENUM(BUY_SLOT_TYPE, MINE_ITEM = 0, CAVE_BOOSTER = 1);

}  // namespace App::Enum
