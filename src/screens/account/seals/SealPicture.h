#pragma once

#include <string_view>

#include "engine/draw/Sprite.h"

// Shows a profile picture, by the `Icon` of its seal.
inline void ShowSeal(Sprite& sprite, std::string_view icon) {
    sprite.SetSprite("Atlas/Common/User Profile", icon);
}
