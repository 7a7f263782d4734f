#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whether the battle camera follows the party.
NAMED_ENUM(MAIN_CAMERA_STATE, MOVE = 0, STOP = 1);

}  // namespace App::Enum
