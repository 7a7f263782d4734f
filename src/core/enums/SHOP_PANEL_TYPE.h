#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The pages of the shop.
NAMED_ENUM(SHOP_PANEL_TYPE, WEAPON = 0, BUFF = 1, CASH = 2, PVP = 3, RAID = 4, PACKAGE = 5, ADS = 6);

}  // namespace App::Enum
