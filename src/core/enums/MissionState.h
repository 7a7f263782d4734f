#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// A solo mission is first offered (UnVailed), then has a party out on it.
NAMED_NUMBERS(MissionState, None = 0, UnVailed = 1, Started = 2);

}  // namespace App::Enum
