#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// The numbers that stand for the helper among unit types and character indexes.
NAMED_NUMBERS(HELPER, UNIT_TYPE = 99, CHAR_INDEX = 3001);

}  // namespace App::Enum
