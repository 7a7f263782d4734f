#pragma once

#include "engine/scene/Node.h"

class Label;

// On the ash picture that covers a button of no use: as long as it lies there, the words beside it are plum.
class AshCover : public Component {
    COMPONENT(AshCover, Component)

private:
    void OnEnable() override;
    void OnDisable() override;

    std::vector<Lease<Label>> words;  // those that it changed
};
