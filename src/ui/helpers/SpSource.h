#pragma once

#include <array>
#include <string>

#include "engine/base/Geometry.h"

// One picture that goes into a sprite atlas, and how: a note for the tools that build atlases.
struct SpSource {
    enum class SpFlag { None, JustCreated, MarkedForDestruction };
    enum class SpPadStyle { Transparent, Clamp, Repeat };

    SpFlag Flag = SpFlag::JustCreated;
    std::string Identifier;
    bool Dirty = true;  // changed since the atlas was built
    bool Trim = false;
    int PadSize = 0;  // pixels
    SpPadStyle PadStyle = SpPadStyle::Transparent;
    bool UseCustomPivot = false;
    Vec2 CustomPivot{0.5f, 0.5f};
    bool UseCustomBorder = false;
    std::array<float, 4> CustomBorder{};
};

namespace SpHelper {

// 0 when there is nothing to divide by.
constexpr float Divide(float a, float b) {
    return b == 0 ? 0 : a / b;
}

}  // namespace SpHelper
