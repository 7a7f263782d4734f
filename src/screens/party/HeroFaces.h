#pragma once

#include "engine/draw/Sprite.h"
#include "ui/helpers/CharacterIcons.h"

// The faces on slots and cards.
namespace HeroFaces {

inline constexpr int HELPER = 3001;

inline std::string IconOf(int idx) {
    return idx == HELPER ? Util::GetHelperIconOnly(idx) : Util::GetCharacterIconOnly(idx);
}
inline void ShowLarge(Sprite& sprite, const std::string& icon) {
    sprite.SetSprite(Util::GetLargeCharacterAtlas(icon), "L_" + icon);
}
inline void ShowGround(Sprite& sprite, const std::string& icon) {
    sprite.SetSprite(Util::GetCharacterAtlas(icon), "L_bg");
}

}  // namespace HeroFaces
