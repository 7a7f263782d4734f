#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// How a unit attacks. Hundreds, so that one number can carry the size too.
NAMED_ENUM(UNIT_TYPE_ATK, NONE = 0, NEAR = 100, LONG = 200, AIR = 300);

}  // namespace App::Enum
