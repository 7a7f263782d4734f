#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kinds of notice that run along the top of the screen.
NAMED_ENUM(SYSTEMPOPUP_TYPE, RECONNECT = 0, CHECKINGSERVER = 1, EVENTNOTICE = 2, MIMIC_NOTIFY = 3, MIMIC_REWARD = 4);

}  // namespace App::Enum
