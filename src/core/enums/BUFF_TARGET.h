#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Who receives a buff.
NAMED_ENUM(BUFF_TARGET, MYSELF = 1, PARTY = 2, TARGET = 4);

}  // namespace App::Enum
