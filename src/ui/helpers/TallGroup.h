#pragma once

#include <optional>

#include "engine/scene/Component.h"

// What a node does while the window is much higher than wide: one that covers the screen draws all in it larger, so
// that `width` units fill the screen; one that hangs at the upper edge begins `lower`.
class TallGroup : public Component {
    COMPONENT(TallGroup, Component)

private:
    void OnCreate() override;
    void Fit();

    float width = 0, lower = 0;
    std::optional<float> usualTop;
};
