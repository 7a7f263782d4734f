#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// One slot of a battle's lucky coins.
NAMED_ENUM(LuckyCoinState, Inactive = 0, active = 1, used = 2);

}  // namespace App::Enum
