/*
 * Runs the helper's life from stage to stage and its gold quest. Each frame Follow steps the
 * speech, then the jump, and only without a jump the stone, the follower's state and the quest.
 * The quest fills nowTime up to the cool time, pays through GainGold and stores its progress in
 * the unit's data, from which ResumeQuest takes it up again. Init prepares the helper, and Reset
 * readies it for the next stage.
 */
#include "battle/kinds/Helper.h"

#include "battle/kinds/KindLinks.h"
#include "battle/managers/Battle.h"
#include "core/links/Panels.h"
#include "engine/audio/Sound.h"
#include "engine/base/Numbers.h"
#include "engine/motion/figure/Figure.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "net/operations/AssetApplyGold.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr int STONE_EFFECT = 8011, STONE_SOUND = 10001;

// Indexes into the column Skills of the helper's Ani row.
constexpr int PLAIN_DANCE = 0, PACKAGE_DANCE = 2;

// Null while the current panels are no such bar, so callers must test it.
HelperProgressBar* ProgressBar() {
    return dynamic_cast<HelperProgressBar*>(&Core::Panels::Inst());
}

}  // namespace

Helper::Helper() {
    eGENERIC = UNIT_GENERIC::HELP_UNIT;
}

void Helper::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    // Read before mode is moved away below.
    isWorking = mode->Rules().helperWorks;
    aniPrefix = isWorking ? "" : "D_";
    firstTimeWorking = true;
    bGainBonus = bPeriodIap = false;
    danceState = DanceState::TO_THE_BOX;

    Follower::Init(std::move(data), std::move(mode));
    unit.As<App::Data::Helper>()->ApplyGameStats();
    speaker = goViewer->GetOrAdd<Sound>();
    ApplyCostume();
    iNext = GetNext();
}

void Helper::Reset() {
    // A stage that was left in mid-dance still reports what the dance has paid.
    if (danceState == DanceState::DANCING) timers.CancelAllTimer(false);
    // The last stage's bonus box is gone, also when this stage brings none.
    bGainBonus = false;
    StopBonusMusic();
    ReleaseGoblin();

    // These follow the cancelling above, since EndDance itself chooses a target and sets the
    // running animation.
    target = nullptr;
    SetState(UNIT_STATE::IDLE);
    SetAni(UNIT_ANI::IDLE);
    Spawn();
    ApplyCostume();
    LookAt({});
}

void Helper::Free() {
    GameUnit::Free();
    StopBonusMusic();
    ReleaseGoblin();
}

float Helper::SetAni(UNIT_ANI ani, int seq) {
    // An animation that already plays is not restarted and answers 0, so its length can be had
    // only on a change.
    if (ani == aniNow || !aniMgr) return 0;
    if (goShadow) goShadow->SetActive(ani != UNIT_ANI::CORVAYNE_JUMP);
    switch (ani) {
        case UNIT_ANI::IDLE: return LoopAs(ani, aniPrefix + unit->Ani.Idle());
        case UNIT_ANI::RUN: return LoopAs(ani, aniPrefix + unit->Ani.Run());
        case UNIT_ANI::DIE:
        case UNIT_ANI::RUNAWAY: return LoopAs(ani, aniPrefix + unit->Ani.Die());
        case UNIT_ANI::DANCE: return LoopAs(ani, unit->Ani.Skills(bPeriodIap ? PACKAGE_DANCE : PLAIN_DANCE));
        case UNIT_ANI::CORVAYNE_JUMP: return GameUnit::SetAni(ani, seq);
        default: return LoopAs(ani, {});
    }
}

Routine Helper::GetNext() {
    autoClickWait = 0.2f;
    stoneWait = 0;
    co_await Wait::Frame();
    iNext = Follower::GetNext();
    Advance(iNext);
}

void Helper::Follow() {
    StepSpeech();
    if (RideJump()) return;
    AwaitStone();
    ActOnState();
    if (isWorking) HelperWorking(true);
}

void Helper::SetOut() {
    Follower::SetOut();
    // The helper makes for the box without the random wait.
    if (bGainBonus) nextMove = 0;
}

void Helper::AwaitStone() {
    // A second stone within the two seconds starts the wait anew, and both are shown as one.
    if (std::exchange(GainStone, false)) stoneWait = 2;
    if (stoneWait <= 0) return;
    stoneWait -= ScaledDelta();
    if (stoneWait <= 0) GainStoneEffect();
}

void Helper::GainStoneEffect() {
    ApplyEffect(STONE_EFFECT);
    PlaySound(STONE_SOUND);
}

double Helper::GetQuestCoolTime() {
    return std::max(1.0f, Global::Manager::Battle().Now()->QuestCoolTime());
}

BigInteger Helper::GetQuestReward() {
    return Global::Manager::Battle().Now()->QuestReward();
}

void Helper::HelperWorking(bool bEffect) {
    if (bStopQuest || !Global::Data::User().IsLoaded()) return;
    const auto coolTime = static_cast<float>(GetQuestCoolTime());
    // Taken only after the user has loaded, so that earlier calls do not use up the one
    // resumption.
    if (std::exchange(firstTimeWorking, false)) ResumeQuest(coolTime);

    // The mode's frame time is the unit's own, and goes on in a pause, when the unit is not stepped.
    nowTime += manager->DeltaTime();
    unit.As<App::Data::Helper>()->SetProgress(ToInt(nowTime));
    const bool isDone = nowTime > coolTime;
    if (isDone) {
        // The surplus is kept: at 10.3 seconds with a cool time of 10 the next round starts at
        // 0.3. One call pays at most once.
        nowTime -= coolTime;
        GainGold(Net::AssetApplyGold::Req::Action::HELPER_QUEST, GetQuestReward());
    }
    if (HelperProgressBar* bar = bEffect ? ProgressBar() : nullptr) bar->UpdateProcessBar(nowTime, coolTime, isDone);
}

void Helper::ResumeQuest(float coolTime) {
    const int saved = unit.As<App::Data::Helper>()->Progress();
    HelperProgressBar* bar = ProgressBar();
    // A saved value that has reached the cool time is not used, as it would pay at once: 40 saved
    // against 30 falls back to the bar, or to 0 without one.
    nowTime = saved < coolTime ? saved : bar ? bar->GetHelperProcess(coolTime) : 0;
}

void Helper::GainGold(int syncType, const BigInteger& gold) {
    Global::Data::User().Assets()[ASSET::GOLD]->Calculator(gold);
    Net::AssetApplyGold::Inst().Add(syncType, unit->Level(), gold.ToNet());
}

}  // namespace App::Unit
