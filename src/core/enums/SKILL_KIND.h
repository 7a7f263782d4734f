#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The three families of a character's skills.
NAMED_ENUM(SKILL_KIND, ACTIVE = 1, PASSIVE = 2, STANDBY = 3);

}  // namespace App::Enum
