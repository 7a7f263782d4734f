#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// A solo mission is first offered (UnVailed), then has a party out on it.
NAMED_ENUM(MissionState, None = 0, UnVailed = 1, Started = 2);

}  // namespace App::Enum
