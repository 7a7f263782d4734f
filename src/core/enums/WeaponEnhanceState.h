#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What stands between a weapon and its next level.
NAMED_ENUM(WeaponEnhanceState, None, MaxLevel, LackOfWeapon, LackOfWeaponAndSale, LackOfStone, Enable);

}  // namespace App::Enum
