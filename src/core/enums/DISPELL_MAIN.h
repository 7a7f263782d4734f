#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a dispel removes.
NAMED_ENUM(DISPELL_MAIN, BOTH = 0, BUFF = 1, DEBUFF = 2, RAGE = 9);

}  // namespace App::Enum
