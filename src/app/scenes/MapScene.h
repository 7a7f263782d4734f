#pragma once

#include "app/frame/GameBase.h"

// The host of the scene "Map", to which every return leads: the return's result, then the choice of a map.
class MapScene : public GameBase {
    COMPONENT(MapScene, GameBase)

    static Ref<MapScene> Inst();  // none in any other scene

protected:
    void OnGameStart() override;
};
