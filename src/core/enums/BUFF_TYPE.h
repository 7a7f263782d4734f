#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a buff does to the unit that carries it.
NAMED_ENUM(BUFF_TYPE, BUFF = 1, DAMAGE = 2, STUN = 3, SCALE = 4, AGGROS = 5);

}  // namespace App::Enum
