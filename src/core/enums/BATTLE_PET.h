#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// The numbers that stand for the battle pets among unit types and character indexes.
NAMED_NUMBERS(BATTLE_PET, UNIT_TYPE = 98, CHAR_INDEX_01 = 9990, CHAR_INDEX_02 = 9991, CHAR_INDEX_03 = 9992);

}  // namespace App::Enum
