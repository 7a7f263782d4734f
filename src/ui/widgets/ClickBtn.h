#pragma once

#include "engine/scene/Component.h"

// A button for trying out tooltips: each click opens one.
class ClickBtn : public Component {
    COMPONENT(ClickBtn, Component)

    void OnStart() override { SetEvent(); }
    void SetEvent();
    void SetBubble(const Ref<Node>& clicked);

    Ref<Node> UIRoot;  // the parent of its tooltips
};
