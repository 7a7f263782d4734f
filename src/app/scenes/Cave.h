#pragma once

#include "app/scenes/ModeScene.h"

namespace App::Game {
class Cave;
}

// The host of the scene in which a party runs through the caves.
class Cave : public ModeScene {
    COMPONENT(Cave, ModeScene)

protected:
    void Begin() override;
    void OnMouseDown() override { DragCameraMouseDown(); }
    void OnMouseUp() override { DragCameraMouseUp(); }
    void OnLeave() override;

private:
    Ref<App::Game::Cave> game;
};
