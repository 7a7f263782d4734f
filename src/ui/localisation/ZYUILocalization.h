#pragma once

#include "engine/scene/Component.h"

// Gives the label of its node the text of a key, or else a default.
class ZYUILocalization : public Component {
    COMPONENT(ZYUILocalization, Component)

    void OnCreate() override;

    std::string code, defaultCode;
};
