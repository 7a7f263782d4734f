#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The rarity of a pet.
NAMED_ENUM(PET_GRADE, D = 1, C = 2, B = 3, A = 4, S = 5);

}  // namespace App::Enum
