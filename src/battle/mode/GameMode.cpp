/*
 * Carries a stage through its states and keeps the battle's clock. Next lets the derived mode do
 * its frame and then advances the timers, which in turn bring on BATTLE after a load and END after
 * a won stage. Speed and pause are kept apart: timeScale is the speed in force and also scales the
 * timers, while the set of pausers decides whether the controls get that speed or 0. Only a freeze
 * sets timeScale itself to 0.
 */
#include "battle/mode/GameMode.h"

#include "battle/managers/Battle.h"
#include "battle/mode/BattleScreens.h"
#include "battle/show/Background.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "core/links/Panels.h"
#include "engine/audio/Sound.h"
#include "model/rules/Fevers.h"
#include "model/user/User.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::UI_PANEL;

GameMode::GameMode(Enum::GAME_MODE eMode) : StatFormulas(eMode) {
    readyEvt = {this, [this](const Arg&, Core::WaitTimer::eState how) {
                    if (how == Core::WaitTimer::eState::END) OnReady();
                }};
    if (const Ref<Node> host = Node::FindAnywhere("GameManager")) bg = host->Add<::Background>();
}

GameMode::~GameMode() {
    // The background was added to a node that the mode does not own, so it would otherwise stay
    // there.
    if (bg) bg->Destroy();
}

void GameMode::Next(float frameTime) {
    // The frame's work may drop the last other reference to this mode, and the timers are still
    // needed after it.
    const Ref<GameMode> keep(this);
    deltaTime = frameTime;
    NextTick();
    timers.CheckTimeOut(timeScale * deltaTime);
}

void GameMode::After(float seconds, std::function<void()> work) {
    timers.AddTimer(seconds, [work = std::move(work)](const Arg&, Core::WaitTimer::eState how) {
        if (how == Core::WaitTimer::eState::END) work();
    });
}

void GameMode::SetState(STAGE_STATE value) {
    if (value == state) return;
    BattleLog::Write("stage", stageNo, value);
    // The new state is stored before the call, so an override that reads State() already sees it.
    OnChangeState(std::exchange(state, value), value);
}

void GameMode::OnChangeState(STAGE_STATE prevState, STAGE_STATE nextState) {
    const Core::Panels& panels = Core::Panels::Inst();
    if (!panels.IsOpen(UI_PANEL::MAIN_PANEL)) return;

    if (auto* menu = panels.As<SideMenuScreen>(UI_PANEL::OPEN_MENU_PANEL)) {
        if (prevState == STAGE_STATE::JUMP && nextState != STAGE_STATE::JUMP) menu->ResetReturnButton();
        menu->UpdateWarpState(nextState == STAGE_STATE::JUMP);
    }
    if (auto* reservation = panels.As<ReturnReservationScreen>(UI_PANEL::RETURN_RESERVATION_PANEL))
        reservation->UpdateWarpState();
}

void GameMode::OnReady() {
    SetState(STAGE_STATE::BATTLE);
}

void GameMode::StageEnd(bool bForce) {
    // This relies on the order of STAGE_STATE: a state above BATTLE refuses the call. Force
    // replaces only bEnd, not the rule.
    if (!Rules().endsAtGoal || !(bEnd || bForce) || state > STAGE_STATE::BATTLE) return;

    ResetMonsterDialogue();
    // Nothing is scheduled here, so a later call has to end the stage once the dialogue is over.
    if (Rules().hearsDialogueOut && Global::Manager::Battle().Now()->Dialogue()) return;
    SetState(STAGE_STATE::WAIT);
    // In scaled time: at speed 2 it takes a quarter of a second of frame time.
    After(0.5f, [this] { SetState(STAGE_STATE::END); });
}

void GameMode::OnLoad(int no) {
    LoadEvent.RaiseGuarded("GameMode.OnLoad", no);
    SetGoalX(100);
    ApplyTimeBuff();
    if (Audio) Audio->SetVolume(1);
    // The first dancer on the ground stands at 2 again, the next at -2.
    dancePos = danceAirPos = 0;
}

void GameMode::OnEnd(int no, bool bClear, const Arg& argv) {
    EndEvent.RaiseGuarded("GameMode.OnEnd", no, bClear, argv);
    // A copy, in case OnGameEnd changes the live list.
    for (const Ref<Unit::GameUnit>& unit : UnitList(UnitsOf(Enum::UNIT_GROUP::PLAYER)))
        Guard("GameMode.OnEnd", [&] { unit->OnGameEnd(); });
    Global::Manager::Battle().Now()->UnDragMoveCamera();
    cameraState = Enum::MAIN_CAMERA_STATE::MOVE;
}

void GameMode::OnClear(int no) {
    ClearEvent.RaiseGuarded("GameMode.OnClear", no);
    cameraState = Enum::MAIN_CAMERA_STATE::STOP;
}

void GameMode::OnOffReward() {
    OffRewardEvent.RaiseGuarded("GameMode.OnOffReward");
}

void GameMode::SetIgnoreTimeBuff(bool ignore) {
    ignoreTimeBuff = ignore;
    ApplyTimeBuff();
}

void GameMode::ApplyTimeBuff() {
    if (ignoreTimeBuff) return SetTimeScale(1);
    Data::User& user = Global::Data::User();
    const auto bought = static_cast<float>(user.ShopBuff().Get(Enum::SHOP_BUFF::TIME_SCALE_UP));
    // The package counts only when the buff reads exactly 1; a buff of 1.5 stays 1.5.
    SetTimeScale(bought == 1 && user.IsLoaded() && Data::HasSpeedPackage()
                     ? static_cast<float>(Table::Const("Game_Speed_2"))
                     : bought);
}

void GameMode::SetTimeScale(float value) {
    // While frozen, the new speed is only put aside for Thaw. SetTimeScale(2) stores 2 and goes on
    // with 0, which equals timeScale, so the next line returns.
    if (thawedScale) thawedScale = std::exchange(value, 0);
    if (value == timeScale) return;
    timeScale = value;
    if (!IsPause()) ScaleControls(timeScale);
}

void GameMode::Pause(Core::Pauser by) {
    // A set, so one who pauses twice needs only one Resume.
    pausers.insert(by);
    ScaleControls(0);
}

void GameMode::Resume(Core::Pauser by) {
    // The controls move again when the last pauser lets go; a Resume by one who holds no pause
    // changes nothing.
    if (pausers.erase(by) && pausers.empty()) ScaleControls(timeScale);
}

void GameMode::Resume() {
    pausers.clear();
    ScaleControls(timeScale);
}

void GameMode::Freeze() {
    // A second freeze would save 0 as the speed to return to.
    if (thawedScale) return;
    Pause(Core::Pauser::FREEZE);
    thawedScale = timeScale;
    timeScale = 0;
}

void GameMode::Thaw() {
    if (!thawedScale) return;
    // The speed comes back before Resume, which hands it to the controls unless somebody else
    // still pauses.
    timeScale = *std::exchange(thawedScale, std::nullopt);
    Resume(Core::Pauser::FREEZE);
}

void GameMode::ScaleControls(float scale) {
    for (const Ref<Unit::BaseCtrl>& ctrl : ListedAndWaiting())
        Guard("GameMode.SetTimeScale", [&] { ctrl->SetTimeScale(scale); });
}

}  // namespace App::Game
