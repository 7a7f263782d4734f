#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whom a stat bonus applies to: its owner, the party, prices or enemies.
NAMED_ENUM(STAT_TARGET, UNIT = 1, GROUP = 2, PRICE = 3, ENEMY_UNIT = 4);

}  // namespace App::Enum
