#pragma once

#include "app/scenes/ModeScene.h"

namespace App::Game {
class MineDefence;
}

// The host of the mine's scene. A touch above the teams' places knocks at the stone.
class MineDefence : public ModeScene {
    COMPONENT(MineDefence, ModeScene)

protected:
    void Begin() override;
    void OnMouseDown() override;

private:
    Lease<App::Game::MineDefence> game;
};
