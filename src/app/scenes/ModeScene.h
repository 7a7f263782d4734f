#pragma once

#include "app/frame/GameBase.h"

namespace App::Game {
class GameMode;
}

// What the hosts of the special modes' scenes share. A host makes its mode in Begin:
//     void Raid::Begin() { Play(Make<App::Game::Raid>())->Load(); }
// From then on the mode is stepped in each frame, until the scene is left and its field emptied. A start that throws
// leads home to the stage, with an error popup on the way.
class ModeScene : public GameBase {
    COMPONENT(ModeScene, GameBase)

protected:
    virtual void Begin() {}

    // Makes it the running mode, with the scene's camera and music; the screens follow its events.
    template <class Mode>
    Ref<Mode> Play(Ref<Mode> made) {
        Host(made);
        return made;
    }

    // For a start that goes on when the server has answered: what throws in it leads home as well.
    void Attempt(const std::function<void()>& start);

    void OnGameStart() final;
    void OnGameTick(float tick) override;
    void OnLeave() override;

private:
    void Host(const Ref<App::Game::GameMode>& made);

    Ref<App::Game::GameMode> mode;
};
