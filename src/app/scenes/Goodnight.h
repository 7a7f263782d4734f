#pragma once

#include "app/frame/GameBase.h"

// The host of the scene "Goodnight": no battle, just a party that sleeps until the player wakes it.
class Goodnight : public GameBase {
    COMPONENT(Goodnight, GameBase)

protected:
    void OnCreate() override;
    void OnGameStart() override;
};
