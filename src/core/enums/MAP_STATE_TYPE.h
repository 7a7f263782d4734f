#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whether a planet map is being played.
NAMED_ENUM(MAP_STATE_TYPE, PLAY = 1, STOP = 2, OFFLINE = 3);

}  // namespace App::Enum
