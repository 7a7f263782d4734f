#pragma once

#include "app/scenes/ModeScene.h"

// The host of the scene in which duels are fought. The server has to allow each, and leads home otherwise.
class PvP : public ModeScene {
    COMPONENT(PvP, ModeScene)

protected:
    void Begin() override;
};
