#pragma once

#include "engine/base/Geometry.h"

#include <optional>
#include <string>
#include <string_view>

// How a label is written.
struct TextStyle {
    std::string name;
    std::string font;  // for Resources::FindFont
    int px = 18;
    Color colour;
    Color edge;  // colour of the outline
    float outline = 0;
    float drop = 0;  // how far the outline falls
};

// Where a stretchable picture is cut, in the picture's own units.
struct Slice {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool fitHeight = false;  // the corners grow with the height
};

// The colours, text styles and stretchable pictures of content/look.xml. What it hands out stays until the engine
// stops.
namespace Look {

// A colour's name, "#RRGGBB" or "#RRGGBBAA".
std::optional<Color> FindColour(std::string_view text);
const TextStyle* FindStyle(std::string_view name);
// By the picture's own name ("ui/btn_gold"); its "_down" and "_off" forms are cut the same way.
const Slice* FindSlice(std::string_view art);

}  // namespace Look
