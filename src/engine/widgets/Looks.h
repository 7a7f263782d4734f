#pragma once

#include "engine/scene/Node.h"

// Shows exactly one of its node's children, by name.
class Looks : public Component {
    COMPONENT(Looks, Component)

    void Show(const std::string& name);

private:
    void OnCreate() override;

    std::string show;
};
