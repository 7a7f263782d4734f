#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// How a bonus counts that grows with a stat: the columns ...BonusStatCalcType of skills and buffs.
NAMED_NUMBERS(BONUS_CALC, ADDED = 1, MULTIPLIED = 2);

}  // namespace App::Enum
