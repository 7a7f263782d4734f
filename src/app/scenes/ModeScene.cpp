#include "app/scenes/ModeScene.h"

#include "battle/managers/Battle.h"
#include "core/enums/POPUP_STATE.h"
#include "engine/draw/Camera.h"
#include "tables/texts/UIText.h"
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
    OnLeave();
    GoHome(error.what());
}

void ModeScene::GoHome() {
    Global::UI::Panel().LoadStageScene(false);
}

void ModeScene::GoHome(const std::string& result) {
    constexpr bool BY_ITSELF = true;  // after a minute
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::POPUP_PANEL,
                                  {App::Enum::POPUP_STATE::ERROR, Util::UIText("UI_ETC_140"), Util::ErrorText(result),
                                   Action([] { GoHome(); }), BY_ITSELF});
}

void ModeScene::OnGameTick(float tick) {
    if (mode) Guard("ModeScene.OnGameTick", [&] { mode->Next(tick); });
}

// The mode itself stays with the battle manager: its screens may still ask it for numbers.
void ModeScene::OnLeave() {
    if (const Ref<App::Game::GameMode> left = std::exchange(mode, nullptr))
        Guard("ModeScene.OnLeave", [&] { left->RemoveAll(); });
}
