#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The phases of a dash.
NAMED_ENUM(SKILL_MOVE, READY = 1, MOVE = 2, REACH = 3, END = 4);

}  // namespace App::Enum
