#pragma once

#include <cstdint>

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// How long a costume can be worn: the column UseperiodType of Costume.
NAMED_NUMBERS(USE_PERIOD, FOR_GOOD = 0, FOR_DAYS = 1, UNTIL_A_DATE = 2);

// The end of what is had for good: the year 2100, in seconds.
constexpr int64_t NEVER_ENDS = 4102444800;

}  // namespace App::Enum
