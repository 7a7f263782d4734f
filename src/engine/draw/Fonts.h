#pragma once

#include <string_view>

class Font;

// Finds fonts and says which one writes a sign.
namespace Fonts {

// By resource path ("Font/Headline") or by a text style's name for it ("head"); none when missing.
Font* Find(std::string_view path);

// The font of the player's language: it writes what a style's font and the common one for other scripts both lack.
// Labels take it up with their next text.
void SetLanguageFont(std::string_view path);

// The font that writes a sign in a text of the font `own`: that one if it can, else the first that has the sign, or the
// small box for one that none has.
Font& For(char32_t sign, Font& own);

// Whether a player sees this sign: some font has it, and it isn't an empty one there, unless it is a usual blank.
bool CanWrite(char32_t sign);

// An accent or another sign that stands on the letter before it.
bool IsMark(char32_t sign);

// Whether this is the common font for other scripts, which is thinner than those of the styles.
bool IsThin(const Font& font);

}  // namespace Fonts
