#pragma once

#include <string_view>

#include "engine/base/Geometry.h"

// A point of a box as templates name it: "left", "right top". 0 0 is left bottom.
struct Anchor {
    static const Anchor CENTRE, TOP, BOTTOM, LEFT, RIGHT, TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT;

    bool operator==(const Anchor&) const = default;

    Vec2 at{0.5f, 0.5f};
};
void ParseValue(std::string_view text, Anchor& anchor);
