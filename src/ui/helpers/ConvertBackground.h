#pragma once

#include "engine/scene/Component.h"

class Sprite;

// Keeps its sprites as large, as wide or as high as the screen.
class ConvertBackground : public Component {
    COMPONENT(ConvertBackground, Component)

    void OnPhysics() override;

    Ref<Sprite> bg, horiBg, vertiBg;
};
