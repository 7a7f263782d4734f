#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The size class of a unit.
NAMED_ENUM(UNIT_TYPE_SIZE, NONE = 0, NORMAL = 1, BIG = 2, BOSS = 3);

}  // namespace App::Enum
