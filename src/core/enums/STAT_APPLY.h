#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Where a stat bonus comes from.
NAMED_ENUM(STAT_APPLY, SKILL = 1, WEAPON_EQUIP = 2, WEAPON_HAVE = 3, WEAPON = 9);

}  // namespace App::Enum
