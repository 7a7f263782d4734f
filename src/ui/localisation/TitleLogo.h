#pragma once

#include <string>

namespace Util {

// The picture of the game's name in the player's language.
std::string GetTitleLoge();

}  // namespace Util
