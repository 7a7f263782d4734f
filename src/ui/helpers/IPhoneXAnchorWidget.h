#pragma once

#include "engine/scene/Component.h"

// Keeps its node's sides clear of a notch.
class IPhoneXAnchorWidget : public Component {
    COMPONENT(IPhoneXAnchorWidget, Component)

    void SetWidget();
    void UpdateAnchors();
};
