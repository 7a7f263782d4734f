#pragma once

#include "core/enums/HELPER.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/CharacterIcons.h"

// The faces on slots and cards.
namespace HeroFaces {

inline std::string IconOf(int idx) {
    return idx == App::Enum::HELPER::CHAR_INDEX ? Util::GetHelperIconOnly(idx) : Util::GetCharacterIconOnly(idx);
}
inline void ShowLarge(Sprite& sprite, const std::string& icon) {
    sprite.SetSprite(Util::GetLargeCharacterAtlas(icon), "L_" + icon);
}
inline void ShowSmall(Sprite& sprite, const std::string& icon) {
    sprite.SetSprite(Util::GetCharacterAtlas(icon), "S_" + icon);
}
// From head to foot, as large as the sprite.
inline void ShowWhole(Sprite& sprite, int idx) {
    sprite.SetArt(Text::Format("heroes/{0}/large", idx));
}
inline void ShowGround(Sprite& sprite, const std::string& icon) {
    sprite.SetSprite(Util::GetCharacterAtlas(icon), "L_bg");
}
// In the atlas of all faces "hero_01_03" is "0103".
inline void ShowCommon(Sprite& sprite, const std::string& icon) {
    const std::vector<std::string> parts = Text::Split(icon, '_');
    const size_t count = parts.size();
    sprite.SetSprite(Util::GetCommonCharacterAtlas(icon), count < 2 ? icon : parts[count - 2] + parts[count - 1]);
}

}  // namespace HeroFaces
