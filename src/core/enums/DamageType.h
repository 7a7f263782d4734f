#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kind of harm a hit does.
NAMED_ENUM(DamageType, PHYSICAL = 1, MAGICAL = 2, DISTANCE = 10, PHYSICAL_DISTANCE = 11, MAGICAL_DISTANCE = 12);

}  // namespace App::Enum
