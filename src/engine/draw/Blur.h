#pragma once

#include "engine/scene/Component.h"

// While one is enabled, what lies below the lowest sprite marked `backdrop` is seen blurred through such sprites.
class Blur : public Component {
    COMPONENT(Blur, Component)

    float every = 0;  // seconds between two blurred pictures; 0: each frame
};
