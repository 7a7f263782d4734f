#pragma once

#include <map>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "battle/show/text/FontData.h"

class Picture;

// A bitmap font for SpriteText: its records and the pictures of its pages.
class SpriteFont {
public:
    // One of the game's fonts, by resource path. Throws when there is none.
    static std::shared_ptr<const SpriteFont> Load(std::string_view path);

    SpriteFont(FontData records, std::vector<const Picture*> pages, int pixelToUnits = 100);

    const FontData& Data() const { return data; }
    const std::vector<const Picture*>& Textures() const { return textures; }
    // Font pixels to a world unit.
    float PixelToUnits() const { return pixelToUnits; }

    // nullptr for a sign that it lacks.
    const FontChar* operator[](char32_t sign) const;
    int Kerning(char32_t first, char32_t second) const;
    // How far the pen goes on, without kerning; 0 for a sign that it lacks.
    float Advance(char32_t sign) const;
    float LineAdvance() const { return static_cast<float>(data.Common.LineHeight) + data.Info.Spacing.y; }

private:
    FontData data;
    std::vector<const Picture*> textures;
    float pixelToUnits;
    std::unordered_map<char32_t, size_t> glyphs;
    std::map<std::pair<char32_t, char32_t>, int> kernings;
};

void ParseValue(std::string_view text, std::shared_ptr<const SpriteFont>& font);
