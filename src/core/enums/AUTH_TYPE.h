#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// How a player is signed in, as the game server counts.
NAMED_NUMBERS(AUTH_TYPE, NONE, GOOGLE_PLAY, GAME_CENTER, FACEBOOK, VREL, SIGNIN_APPLE, GUEST, NO_LOGIN = 90);

}  // namespace App::Enum
