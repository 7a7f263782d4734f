#pragma once

#include "app/scenes/StageScene.h"

// The host of the scene in which the planets are played.
class Planet : public StageScene {
    COMPONENT(Planet, StageScene)

protected:
    void OnGameStart() override;
};
