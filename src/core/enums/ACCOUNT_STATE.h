#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// Selects the events for new and returning players.
NAMED_ENUM(ACCOUNT_STATE, NORMAL = 1, NEW_USER = 2, RETURN_USER = 3);

}  // namespace App::Enum
