#pragma once

#include "engine/scene/Component.h"

// Scrolls the picture of the renderer on its node.
class UVAniScript : public Component {
    COMPONENT(UVAniScript, Component)

    void OnLateFrame() override;

    Vec2 texcoord;
    Vec2 UVaniRate{1, 1};  // pictures a second
};
