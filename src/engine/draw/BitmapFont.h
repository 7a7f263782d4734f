#pragma once

#include <string_view>
#include <vector>

class Picture;

// Some signs of a text style, side by side on one picture: for numbers that code builds into a Mesh. The letters are
// white inside the style's outline, so that the corners' colours tint them. Measures are the picture's units, y down.
struct BitmapFont {
    struct Glyph {
        char32_t sign = 0;
        int x = 0, y = 0, width = 0, height = 0;  // on the picture
        int xOffset = 0, yOffset = 0;             // of its upper left corner, from the pen at the top of the line
        int advance = 0;
    };

    // The style at a size of `px`, its outline in proportion. Throws when there is no such style.
    static BitmapFont Make(std::string_view style, int px, std::string_view signs);

    // nullptr for a sign that it lacks.
    const Glyph* Find(char32_t sign) const;

    const Picture* page = nullptr;
    int lineHeight = 0;
    int base = 0;  // from the top of the line
    std::vector<Glyph> glyphs;
};
