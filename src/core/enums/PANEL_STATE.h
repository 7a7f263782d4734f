#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Whether a panel is open; the two in the middle are never set.
NAMED_ENUM(PANEL_STATE, SHOW, OPEN_ANI, CLOSE_ANI, HIDE);

}  // namespace App::Enum
