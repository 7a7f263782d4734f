#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// A guild member's grade; the last three are steps of joining and leaving.
NAMED_ENUM(GUILD_MEM_GRD, MASTER = 1, ADMIN = 2, ELITE = 3, NORMAL = 4, APPROVE = 8, WAIT = 9, QUIT = 10);

}  // namespace App::Enum
