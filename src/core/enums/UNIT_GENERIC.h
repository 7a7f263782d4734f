#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kind of a battle control; the hundreds group the kinds.
NAMED_ENUM(UNIT_GENERIC, NONE = 0, BASE_CTRL = 1, GAME_UNIT = 100, PC_UNIT = 101, NPC_UNIT = 102, SUMMON_UNIT = 103,
           HELP_UNIT = 104, PET_UNIT = 105, BATTLE_PET_UNIT = 106, SUB_UNIT = 200, PROJECTILE = 201, MIMIC = 301);

}  // namespace App::Enum
