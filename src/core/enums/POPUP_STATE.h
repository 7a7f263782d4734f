#pragma once
#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The first argument of the message popup.
NAMED_ENUM(POPUP_STATE, NORMAL = 0, ERROR = 1);

}  // namespace App::Enum
