#pragma once

#include "app/scenes/StageScene.h"

// The host of the scene in which the story map is played.
class Scenario : public StageScene {
    COMPONENT(Scenario, StageScene)

protected:
    void OnGameStart() override;
};
