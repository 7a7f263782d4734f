#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The part slots of a battle pet.
NAMED_ENUM(BATTLE_PET_ARMOR_PARTS_TYPE, None = 0, Head = 1, Face = 2, Body = 3, Tool = 4);

}  // namespace App::Enum
