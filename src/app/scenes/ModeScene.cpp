/*
 * Carries a game mode through its scene. Begin of the derived class hosts it, game ticks are
 * passed on to it, and OnLeave lets go of it.
 */
#include "app/scenes/ModeScene.h"

#include "battle/managers/Battle.h"
#include "engine/draw/Camera.h"
#include "modes/common/WayHome.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"

DESCRIBE(ModeScene) {}

void ModeScene::OnGameStart() {
    Attempt([this] { Begin(); });
}

void ModeScene::Host(const Ref<App::Game::GameMode>& made) {
    mode = made;
    mode->SetCamera(Camera::Main()->GetNode());
    mode->Audio = bgPlay;
    Global::Manager::Battle().SetMode(mode);
    Global::Manager::UI().SetMode();
    Global::Manager::UI().SetBattleEvt();
}

void ModeScene::Attempt(const std::function<void()>& start) try { start(); } catch (const std::exception& error) {
    ReportException("ModeScene.Begin", error);
    // Clears a mode that was hosted before the failure, so that no tick reaches it on the way
    // home. Being virtual, it runs the derived scene's cleanup too.
    OnLeave();
    App::Game::GoHomeBecause(error.what());
}

void ModeScene::OnGameTick(float tick) {
    if (mode) Guard("ModeScene.OnGameTick", [&] { mode->Next(tick); });
}

// The mode itself stays with the battle manager: its screens may still ask it for numbers.
void ModeScene::OnLeave() {
    // Emptied first, so a second OnLeave after a failed start does nothing.
    if (const Ref<App::Game::GameMode> left = std::exchange(mode, nullptr))
        Guard("ModeScene.OnLeave", [&] { left->RemoveAll(); });
}
