#pragma once

#include "engine/scene/Component.h"

// What is endlessly far away: its node stays before the battle camera, and grows where the view is wider or reaches
// higher than its box.
class Sky : public Component {
    COMPONENT(Sky, Component)

    void OnLateFrame() override;
};
