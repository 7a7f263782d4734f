/*
 * Runs the scripted and timed states of a unit: rage, mine mode, speech, dancing, fleeing, hit
 * flashes, summon time and the return. Some are routines resumed frame by frame; others are
 * counters that their Check or Step method lowers by ScaledDelta, so those methods must be called
 * regularly. Rage and mine mode both go through StartAfresh to drop the old target and skill.
 * Effects come from ApplyEffect, and those that last are held in the state they belong to until it
 * ends.
 */
#include "battle/kinds/Helper.h"
#include "battle/mode/GameMode.h"
#include "battle/show/DialogueText.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "battle/units/OffList.h"
#include "core/links/Panels.h"
#include "core/scene/Resource.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CEffects.h"

namespace App::Unit {

using Enum::UNIT_ANI;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

namespace {

constexpr int LEVEL_UP_EFFECT = 8004, LUCKY_COIN_EFFECT = 8112, RETURN_EFFECT = 8113, DASH_EFFECT = 8114;
constexpr int RAGE_SOUND = 20018;
constexpr float LEVEL_UP_SECONDS = 2, FLASH_SECONDS = 0.08f, RUN_AWAY_SECONDS = 5;
constexpr float FLASH_STRENGTH = 0.4f;                   // the face stays readable under it
constexpr float HURRY = 1.5f;                            // of a scripted run, against the unit's plain speed
constexpr Color HIT_COLOR = Color::Bytes(240, 88, 106);  // white would make glass of the body
constexpr Color RIVAL_COLOR = Color::Bytes(224, 82, 138);
constexpr float RIVAL_STRENGTH = 0.16f;  // faint: they keep their own colours

}  // namespace

// A time of 0 asks for the default: a table value of 10 with a shop bonus of 5 gives 15 seconds.
// If the effect cannot be shown, rage does not begin and the answer is false.
bool GameUnit::BeginRageMode(float pTime) {
    if (rage.isOn || IsDead()) return false;

    rage.time = pTime;
    if (pTime == 0)
        rage.time = Table::Const(Rules().rageSeconds) +
                    static_cast<float>(Global::Data::User().ShopBuff().Get(Enum::SHOP_BUFF::RAGE_TIME_UP));
    rage.effect = ApplyEffect(Table::ConstInt("RAGEMODE_EFFECT"));
    if (!rage.effect) return false;

    rage.isOn = true;
    BattleLog::Write("rage", *this, rage.time);
    // A dash in progress would go on steering the unit after its target and skill are replaced.
    EndDash();
    PlaySound(RAGE_SOUND);
    StartAfresh();
    return true;
}

void GameUnit::BeginMineMode() {
    if (bMineMode || IsDead()) return;
    bMineMode = true;
    StartAfresh();
}

// Timers of the old action are cancelled before anything is chosen, so they cannot break into the
// new one.
void GameUnit::StartAfresh() {
    timers.CancelAllTimer(false);
    target = nullptr;
    NextSkill();
    FindTarget(false);
    _state = UNIT_STATE::MOVE;
}

void GameUnit::CheckEndRageMode() {
    if (!rage.isOn) return;
    const std::optional<float> party = manager->PartyRage();
    // A shared party rage replaces the unit's own clock, which then does not run down; without
    // one, the time is lowered and tested in one go.
    if ((party ? * party : rage.time -= ScaledDelta()) <= 0) FreeRageMode();
}

void GameUnit::FreeRageMode() {
    if (!rage.isOn) return;
    // The effect must be released before the reset, which drops the handle to it.
    Release(rage.effect);
    rage = {};
}

void GameUnit::OnLevelUp() {
    // A further level within the two seconds restarts the timer and keeps the same effect: one
    // that comes after 1.5 seconds makes it last 3.5 in all.
    if (levelUp.timer) return levelUp.timer->SetTimer(LEVEL_UP_SECONDS);
    levelUp.effect = ApplyEffect(LEVEL_UP_EFFECT);
    levelUp.timer = AddTimer(LEVEL_UP_SECONDS, [this](const Arg&, TimerState) {
        Release(levelUp.effect);
        levelUp.timer = nullptr;
    });
}

void GameUnit::ShowDialogue(const std::string& text) {
    // A unit has one bubble at a time, so an earlier speech is cleared away first.
    ResetDialogue();

    const Core::Panels& panels = Core::Panels::Inst();
    const Component* main = panels.As<Component>(Enum::UI_PANEL::MAIN_PANEL);
    const Ref<Node> bubble = Global::Manager::Resource().LoadUiResource("UI/SpeechBubble", true);
    speech.bubble = bubble;
    bubble->SetParent(main ? main->GetNode() : panels.RootNode());
    bubble->ResetLocal();
    // The bubble starts hidden while any sub-panel is open.
    bubble->SetActive(panels.OpenSubPanels() < 1);

    const Ref<DialogueText> words = bubble->Get<DialogueText>();
    switch (unit->Group) {
        case UNIT_GROUP::HELPER: words->ShowMessage(text, tpHead, {1, 0.4f, 1}, unit->Idx()); break;
        case UNIT_GROUP::ENEMY: words->ShowMessage(text, tpHead, {1, 0.4f, 1}, 0); break;
        case UNIT_GROUP::PLAYER: words->ShowMessage(text, tpHead, {-1, 0, 1}, unit->Idx()); break;
        default: break;
    }
    speech.motion = BeginDialogue();
    // BeginDialogue counts this down, so it must be set before StepSpeech moves the routine on.
    speech.time = Table::Const("Dialogue_Sustain");
}

void GameUnit::StepSpeech() {
    if (speech.motion) Advance(speech.motion);
}

Routine GameUnit::BeginDialogue() {
    while (speech.time > 0) {
        co_await Wait::Frame();
        speech.time -= ScaledDelta();
    }
    // The handle is emptied as the bubble is given back, so a later ResetDialogue finds nothing to
    // release twice.
    Global::Manager::Resource().Release(std::exchange(speech.bubble, nullptr), true);
    co_await Wait::Frame();
}

void GameUnit::ResetDialogue() {
    // The routine is dropped first, so it cannot touch the bubble being taken away. A bubble that
    // the resource manager does not take back is destroyed.
    speech.motion = {};
    if (const Ref<Node> bubble = std::exchange(speech.bubble, nullptr))
        if (!Global::Manager::Resource().Release(bubble, true)) bubble->Destroy();
}

Routine GameUnit::BeginDance() {
    co_await Wait::Frame();
}

// Runs the unit to its spot beside the helper, then dances until the stage leaves the DANCE state.
Routine GameUnit::PCDance() {
    const float spot = manager->Helper()->Position().x + manager->GetNextDancePos(unit->Desc->AirGround);
    LookAt({spot, 0, 0});
    SetAni(UNIT_ANI::RUN);

    while (manager->State() == Enum::STAGE_STATE::DANCE) {
        if (aniNow == UNIT_ANI::RUN) {
            const float direction = spot < Position().x ? -1 : 1;
            Move(direction * unit->Desc->MOVSPD * manager->DeltaTime() * _timeScale * HURRY);
            // The direction from before the move shows whether the spot was passed: from 4.9 to
            // 5.2 with the spot at 5 gives 0.2, so the dance starts. Worked out after the move, it
            // would have turned round and hidden this.
            if ((Position().x - spot) * direction > 0) SetAni(UNIT_ANI::DANCE);
        }
        co_await Wait::Frame();
    }
}

// The unit holds still while the mode carries the party.
Routine GameUnit::BeginJump() {
    // This loop does not end by itself; whoever runs the routine must stop it.
    for (;;) co_await Wait::Frame();
}

Routine GameUnit::RunAway() {
    const float speed = unit->Desc->MOVSPD;
    // The sign of the speed gives the direction, so a unit with a negative speed flees to the
    // left.
    const Vec3 away = speed > 0 ? LOOK_RIGHT : LOOK_LEFT;
    LookAt(away);
    SetAni(UNIT_ANI::RUN);

    for (float time = RUN_AWAY_SECONDS; !isTerminated;) {
        co_await Wait::Frame();
        // The view or the manager may have gone during the wait, so both are checked before use.
        if (!goViewer || !manager) co_return;
        time -= ScaledDelta();
        if (time < 0) {
            goViewer->SetActive(false);
            co_return;
        }
        // Another animation holds the unit in place, but the time above still runs, so it vanishes
        // on schedule.
        if (aniNow != UNIT_ANI::RUN) continue;
        LookAt(away);
        Move(speed * manager->DeltaTime() * _timeScale * HURRY);
    }
}

void GameUnit::StartRunAway() {
    runningAway.Stop();
    runningAway = RunOffList(this, RunAway());
}

void GameUnit::StepFlash() {
    if (!flash) return;
    if (flash->over) {
        flash.reset();
    } else if (flash->steps++ == 0) {
        const Color color = flash->color == Color::White() ? HIT_COLOR : flash->color;
        if (aniMgr) aniMgr->SetFillColour(color, flash->alpha * FLASH_STRENGTH);
        flash->remaining = FLASH_SECONDS;
    } else if (flash->remaining >= 0) {
        flash->remaining -= ScaledDelta();
    } else {
        flash->over = true;
        // Enemies in a duel wear a lasting tint, which the flash has overwritten and which must be
        // put back.
        if (Rules().isDuel && unit->Group == UNIT_GROUP::ENEMY)
            SetPvPFlash();
        else
            ClearFill();
    }
}

void GameUnit::SetPvPFlash() {
    if (aniMgr) aniMgr->SetFillColour(RIVAL_COLOR, RIVAL_STRENGTH);
}

void GameUnit::ClearFill() {
    if (aniMgr) aniMgr->fillColour.a = 0;
}

// A total of zero or less counts as over from the start, so CheckEndSummonTimer does nothing for
// it.
void GameUnit::InitSummonTimer(float total) {
    summoned.total = summoned.left = total;
    summoned.isOver = total <= 0;
}

void GameUnit::CheckEndSummonTimer() {
    if (!isSummon || summoned.isOver || summoned.total <= 0) return;
    summoned.left -= ScaledDelta();
    if (summoned.left > 0) return;
    summoned.total = 0;
    summoned.isOver = true;
}

void GameUnit::ResetSummontimer() {
    if (isSummon) summoned = {};
}

void GameUnit::PlayLuckyCoinFx() {
    ApplyEffect(LUCKY_COIN_EFFECT);
}

void GameUnit::PlayDashFx() {
    caveDash.isOn = true;
    // The running effect is kept, so repeated calls do not pile up copies.
    if (!caveDash.effect) caveDash.effect = ApplyEffect(DASH_EFFECT);
}

void GameUnit::StopDashFx() {
    caveDash.isOn = false;
    Release(caveDash.effect);
}

void GameUnit::PlayReturnFx(Action callback) {
    SetAni(UNIT_ANI::CORVAYNE_JUMP);
    // A knock-back, dash or flight also sets the position and would fight the rise below. Ending a
    // knock-back puts the unit on the ground, so the rise must start after it.
    StopMotions();
    Tweens::KillAll(goViewer);
    Tweens::MoveY(goViewer, 8, 1.2f).With(Ease::OUT_CUBIC);
    // The callback is handed on as onEnd, which ShowEffect stores just for effects that have a
    // ZYXAttachment.
    ApplyEffect(Table::Reader().Effects.Find(RETURN_EFFECT), {}, std::move(callback));
}

}  // namespace App::Unit
