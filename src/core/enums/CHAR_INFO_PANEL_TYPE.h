#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The tabs of the hero screen. SHOP and PET are no tabs of their own.
NAMED_ENUM(CHAR_INFO_PANEL_TYPE, NONE = 0, STAT = 1, CHAR = 2, WEAPON = 3, SHOP = 4, COSTUME = 5, PRECIOUS = 6,
           BATTLE_PET_WEAPON = 7, BATTLE_PET_STAT = 8, PET = 9);

}  // namespace App::Enum
