#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whom a hit reaches: the target, the target and a share for those near it, or all in the range.
NAMED_ENUM(SKILL_RANGE, SINGLE = 1, RANGE_AT_ONCE = 2, RANGE_BY_DIST = 3);

}  // namespace App::Enum
