#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whether a unit walks or flies, and which of them a skill reaches.
NAMED_ENUM(UNIT_TYPE_AIRGROUND, NONE = 0, GROUD = 1, AIR = 2, BOTH = 3);

}  // namespace App::Enum
