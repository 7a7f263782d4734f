/*
 * Runs a stage mode inside a scene. Host registers the mode, refreshes the user's party and stats,
 * and either shows the panel for a stage chosen on the map or goes straight on; both ways end in
 * OnCompleteStageStartAnimation, which loads the stage and then starts the panels. After that each
 * tick steps the mode, while presses are sorted by where they fall and by the state of the battle.
 * Ticks and leaving do nothing until a mode is there.
 */
#include "app/scenes/StageScene.h"

#include "app/frame/GameManager.h"
#include "app/scenes/TapWatch.h"
#include "battle/kinds/Helper.h"
#include "battle/managers/Battle.h"
#include "engine/audio/Sound.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Input.h"
#include "model/social/Guild.h"
#include "model/units/Unit.h"
#include "model/user/User.h"
#include "screens/road/StartStagePanel.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"
#include "ui/views/Data.h"

using App::Enum::UI_PANEL;

DESCRIBE(StageScene) {
    FIELD(StilllImage);
}

namespace {

constexpr float FIELD_BOTTOM = -2.3f;  // below it stand the party's cards
constexpr float RHYTHM_CHECK_SECONDS = 60;
constexpr int BOSS_MUSIC = 10054;

}  // namespace

void StageScene::Host(Ref<App::Game::StageMode> made, std::string_view name) {
    mode = std::move(made);
    // Only a view is kept, so the name has to outlive the scene; a string literal does.
    sceneName = name;
    Global::Manager::Battle().SetMode(mode);

    App::Data::User& user = Global::Data::User();
    user.ResetPC();
    Global::UI::Data().SetSortedPC();
    user.ModifyStats();

    mode->Audio = bgPlay;
    // Subscribed before the first Load, so that the load event of the first stage can already
    // start the music.
    mode->LoadEvent.Add(this, [this](int) { PlayMusic(); });
    mode->StillImage = StilllImage;
    mode->SetCamera(Camera::Main()->GetNode());

    // Below 1 no stage was chosen on the map: there is nothing to announce, and the user's current
    // stage is loaded.
    if (user.MapStartStage < 1) return OnCompleteStageStartAnimation();
    Global::UI::Panel().ShowPanel(
        StartStagePanel::Opening{user.MapStartStage, On(this, &StageScene::OnCompleteStageStartAnimation)});
}

void StageScene::OnCompleteStageStartAnimation() {
    App::Data::User& user = Global::Data::User();
    const bool hasEnteredMap = user.MapStartStage >= 1;
    // The choice is used up here, so hasEnteredMap has to be read before it is set back to 0. With
    // a choice of 12 the user moves to stage 12 and Load is told that it was entered from the map.
    if (hasEnteredMap) user.SetStage(std::exchange(user.MapStartStage, 0));
    if (mode->Mode() == App::Enum::GAME_MODE::PLANET) mode->LastStageNo = user.Stage();
    mode->Load(user.Stage(), hasEnteredMap);

    Global::UI::Panel().StartPanel(sceneName);
    Global::Manager::UI().SetMode();
    Global::Manager::UI().SetBattleEvt();
    Global::UI::Panel().StageLoadEvt(user.Stage());
    if (user.Guild() > 0) Global::Data::Guild().OnChatRecv();
    CheckAutoPrevetionTime = 0;
}

// A boss has a tune of his own, until the next stage.
void StageScene::PlayMusic() {
    mode->HasBoss() ? void(GameManager::Inst()->PlayBGM(BOSS_MUSIC)) : InitAudio();
}

void StageScene::OnGameTick(float tick) {
    if (mode) Guard("StageScene.OnGameTick", [&] { mode->Next(tick); });
}

// A picture of the story keeps touches from all that lies behind it, and any touch on it closes it.
void StageScene::GameBaseUpdate() {
    const bool isPressed = Input::WentDown(0) || Input::WentDown(1) || Input::WentDown(2);
    if (isPressed && mode && mode->IsShowStill && Global::UI::Panel().IsStillImgAt(Input::Pointer()))
        mode->StopStillImage();
    UpdataAutoPrevetion();
}

void StageScene::OnMouseDown() {
    const Ref<Camera> camera = Camera::Main();
    // A press can come before Host has made the mode, or while there is no main camera.
    if (!camera || !mode) return;
    if (Global::UI::Panel().RageEvnet() > 0) return;
    const Vec3 point = camera->ScreenToWorld(Input::Pointer());
    if (point.y < FIELD_BOTTOM) return;

    // Fast, even taps on the bonus box are what the game asks for; they do nothing else.
    if (mode->IsBonusStage()) return mode->Helper()->OnClickEvent(false);
    // Bonus taps have returned by now, so their quick rhythm is not recorded by the watch.
    TapWatch::SetClickPosition(Input::Pointer());

    if (mode->IsPause() || mode->State() != App::Enum::STAGE_STATE::BATTLE) return;
    if (TouchesCharacter(point))
        mode->BeginRageMode();
    else
        DragCameraMouseDown();
}

bool StageScene::TouchesCharacter(Vec3 point) const {
    // Summoned units and those standing by do not count: a press on them drags the camera instead.
    return std::ranges::any_of(mode->UnitsOf(App::Enum::UNIT_GROUP::PLAYER), [point](const auto& unit) {
        return !unit->IsSummon() && !unit->Data()->IsStandBy && unit->IsCollision(point, true);
    });
}

void StageScene::UpdataAutoPrevetion() {
    // Adds up frame times until a minute is full; the check then runs on the following call and
    // the count begins anew.
    if (CheckAutoPrevetionTime < RHYTHM_CHECK_SECONDS) {
        CheckAutoPrevetionTime += Time::Delta();
        return;
    }
    CheckAutoPrevetionTime = 0;
    TapWatch::Check();
}

void StageScene::OnLeave() {
    if (mode) Guard("StageScene.OnLeave", [this] { mode->Leave(); });
}
