#pragma once

#include "engine/scene/Component.h"

// Writes the frame rate into the label of its node, twice a second.
class FPS : public Component {
    COMPONENT(FPS, Component)

    void OnEnable() override { Start(Count()); }
    void OnDisable() override { StopRoutines(); }

private:
    Routine Count();

    float fps = 60;
};
