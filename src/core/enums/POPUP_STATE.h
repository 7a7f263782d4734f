#pragma once
#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What a message is about: a matter of course, or a failure.
NAMED_ENUM(POPUP_STATE, NORMAL = 0, ERROR = 1);

}  // namespace App::Enum
