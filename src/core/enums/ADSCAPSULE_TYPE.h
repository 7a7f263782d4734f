#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a capsule of the mine does. The value of an ETC one says which help it is.
NAMED_ENUM(ADSCAPSULE_TYPE, ENEMY_BUFF = 1, PLAYER_BUFF = 2, GOLD = 3, ETC = 4);
NAMED_ENUM(ADSCAPSULE_ETC_TYPE, ADD_LIFE = 1, ADD_REVIVE_TICKET = 2, ADD_BATTLE_TIME = 3, REDUCE_COOLTIME = 4);

}  // namespace App::Enum
