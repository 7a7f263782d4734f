#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// When a weapon's stat counts: while it is equipped, or while it is owned.
NAMED_ENUM(WEAPON_APPLY, EQUIP = 1, HAVE = 2);

}  // namespace App::Enum
