#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What became of a hatched pet.
NAMED_ENUM(EggHatchingResult, SUCCESS = 0, PET_SLOT_FULL = 1, RELEASED = 2);

}  // namespace App::Enum
