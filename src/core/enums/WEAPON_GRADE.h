#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The rarity of a weapon. Battle-pet weapons carry their grade plus 90.
NAMED_ENUM(WEAPON_GRADE, Normal = 1, Rare = 2, Epic = 3, Legendary = 4, Artifact = 5, Holy = 6, Treasure = 7,
           Mythic = 8);

}  // namespace App::Enum
