#pragma once

#include "engine/scene/Component.h"

// Keeps its node's box as large as the screen in units, and its scale at 2 / that height, so that a camera of the
// interface sees all of it. What is inside is laid out anew when the screen changes.
class UIRoot : public Component {
    COMPONENT(UIRoot, Component)

    // A bare root in the layer "UI" with a panel and one camera for "UI" and "UI MainPanel".
    static Ref<Node> Create();

    void OnCreate() override;

private:
    void Fit();
};
