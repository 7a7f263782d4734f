#pragma once
#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The heroes: a character's index less 1000.
NAMED_ENUM(PC_TYPE, NONE = 0, DELVRA = 1, DARK = 2, SORA = 3, TAVIKOO = 4, TEMPEST = 5, QUELLOP = 6, LIGHT = 7,
           ORVELIN = 8, LIME = 9, MASTER_SWORDSMAN = 10, OZ = 11, BRAMWICK = 12, TUSKARO = 13, WEMBLISS = 14);

}  // namespace App::Enum
