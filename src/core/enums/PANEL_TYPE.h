#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// What sort of thing a panel is.
NAMED_ENUM(PANEL_TYPE, NONE, PAGE, SUB_PAGE, POPUP, INDICATOR, NOT_STACK_PAGE, ENDING_POPUP);

}  // namespace App::Enum
