#pragma once

#include "core/enums/GAME_MODE.h"
#include "engine/scene/Component.h"
#include "ui/panels/BackKey.h"

class Sound;

// What the host of every game scene shares: pool roots, music, the game's start and tick, the pointer, the back key and
// a camera drag. A scene that starts before the tables are loaded only handles input.
class GameBase : public Component {
    COMPONENT(GameBase, Component)

    int Sound = 0;  // the music's id in the Sound table; 0 for none

protected:
    virtual void OnGameStart() {}
    virtual void OnGameTick(float /*tick*/) {}
    virtual void OnMouseDown() {}  // any button, on nothing that takes it
    virtual void OnMouseUp() {}    // the first button
    virtual void OnLeave() {}
    virtual void GameBaseUpdate() {}

    void InitAudio();
    void DragCameraMouseDown();
    void DragCameraMouseUp();

    void OnStart() final;
    void OnFrame() final;
    void OnDisable() final;

    Ref<::Sound> bgPlay;
    App::Enum::GAME_MODE eMode = App::Enum::GAME_MODE::NONE;

private:
    Routine Run();
    static bool IsPressed();
    void StepBackKey();
    void MakePoolRoots();
    Routine MoveBackground();
    Routine CancleBackground();

    bool _run = false;
    bool press = false;
    App::UI::BackKey backKey;
    Routine IEMoveBackground, IECancleBackground;
};
