#pragma once

#include "app/scenes/ModeScene.h"

// The host of the scene in which the guild's boss is fought.
class Raid : public ModeScene {
    COMPONENT(Raid, ModeScene)

protected:
    void Begin() override;
};
