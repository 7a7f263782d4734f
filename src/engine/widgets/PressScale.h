#pragma once

#include "engine/scene/Node.h"

// Shrinks or swells its node a little while it is pressed.
class PressScale : public Component {
    COMPONENT(PressScale, Component)

    float pressed = 0.94f;  // times the scale at rest

private:
    void OnPress(bool down);
    void OnDisable() override { OnPress(false); }

    std::optional<Vec3> rest;
};
