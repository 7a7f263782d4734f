#pragma once

#include "app/frame/GameBase.h"

namespace App::Game {
class GameMode;
}

// What the hosts of the special modes' scenes share. A host makes its mode in Begin:
//     void Raid::Begin() { Play(Make<App::Game::Raid>())->Load(); }
// From then on the mode is stepped in each frame, until the scene is left and its field emptied; a mode with a Leave()
// hears of that first, as it may be in the middle of a fight. A start that throws leads home to the stage, with an
// error popup on the way.
class ModeScene : public GameBase {
    COMPONENT(ModeScene, GameBase)

protected:
    virtual void Begin() {}

    // Makes it the running mode, with the scene's camera and music; the screens follow its events.
    template <class Mode>
    Ref<Mode> Play(Ref<Mode> made) {
        Host(made);
        if constexpr (requires { made->Leave(); }) leave = [made] { made->Leave(); };
        return made;
    }

    // For a start that goes on when the server has answered: what throws in it leads home as well.
    void Attempt(const std::function<void()>& start);

    void OnGameStart() final;
    void OnGameTick(float tick) override;
    void OnLeave() override;
    void OnQuit() override { leave = nullptr; }  // the game has ended in the middle

private:
    void Host(const Ref<App::Game::GameMode>& made);

    Ref<App::Game::GameMode> mode;
    std::function<void()> leave;
};
