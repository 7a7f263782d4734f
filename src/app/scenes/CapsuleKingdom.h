#pragma once

#include "app/scenes/ModeScene.h"

// The host of the scene in which a floor of the capsule tower is fought for.
class CapsuleKingdom : public ModeScene {
    COMPONENT(CapsuleKingdom, ModeScene)

protected:
    void Begin() override;
};
