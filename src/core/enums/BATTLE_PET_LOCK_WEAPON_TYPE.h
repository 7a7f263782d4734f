#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Why a passive of a battle pet's set is locked; NONE when it is active.
NAMED_ENUM(BATTLE_PET_LOCK_WEAPON_TYPE, NONE = 0, NEED_SET = 1, NEED_SET_LEVEL = 2, NEED_WEAPON_LEVEL = 3);

}  // namespace App::Enum
