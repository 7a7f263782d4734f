#pragma once

#include "app/scenes/ModeScene.h"

// The host of the scene in which a stage of a dungeon is fought.
class Dungeon : public ModeScene {
    COMPONENT(Dungeon, ModeScene)

protected:
    void Begin() override;
    void OnMouseDown() override { DragCameraMouseDown(); }
    void OnMouseUp() override { DragCameraMouseUp(); }
};
