#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// How players get into a guild; the zone kinds admit only players of the guild's zone.
NAMED_ENUM(GUILD_JOIN_TYPE, PUBLIC = 1, INVITE = 2, PRIVATE = 3, INVITE_ZONE = 4, PUBLIC_ZONE = 5);

}  // namespace App::Enum
