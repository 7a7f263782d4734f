#pragma once

#include <string_view>
#include <vector>

class SpriteFont;

namespace SpriteTextParser {

// Breaks one paragraph into at most 41 lines of at most `limit` font pixels. A line ends with the space after its last
// word; a word that is too long for a line of its own is split.
std::vector<std::u32string_view> ParseText(const SpriteFont& font, float limit, std::u32string_view text);

}  // namespace SpriteTextParser
