/*
 * Runs the fight as a chain of states. Begin enters BATTLE, where Fight counts remainTime down and
 * StepFight does the work until the time is out or OnBattleEnd is called. Both of these, and
 * giving up, lead to END or FAIL, where untilReport runs down before Finish gathers the damage,
 * enters WAIT and calls Report. In WAIT the party walks off until walkTime is spent or the mode
 * leaves earlier. GoHome sets IDLE, in which Step does nothing.
 */
#include "modes/common/BossFight.h"

#include "battle/kinds/PC.h"
#include "battle/kinds/UnitPools.h"
#include "battle/show/Background.h"
#include "battle/show/ZYXAttachment.h"
#include "core/links/Panels.h"
#include "core/scene/Scene.h"
#include "modes/common/WayHome.h"
#include "net/protocol/Result.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::UNIT_ANI;
using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

namespace {

constexpr float WIN_DELAY = 0.2f, LOSS_DELAY = 0.3f, ZOOM_DELAY = 0.2f;
constexpr Vec3 FAR_LEFT{-100, 0, 0};

// Characters and NPCs of either side are left on the field at time-out, but summons only on the
// player's side. The cast relies on a SUMMON_UNIT being a GameUnit, which the type BaseCtrl alone
// does not promise.
bool StaysAfterTime(const Unit::BaseCtrl& ctrl) {
    if (ctrl.GENERIC() != UNIT_GENERIC::SUMMON_UNIT)
        return ctrl.GENERIC() == UNIT_GENERIC::PC_UNIT || ctrl.GENERIC() == UNIT_GENERIC::NPC_UNIT;
    return static_cast<const Unit::GameUnit&>(ctrl).Data()->Group == UNIT_GROUP::PLAYER;
}

}  // namespace

Ref<Unit::PC> BossFight::AddBoss(const Ref<Data::Unit>& data, const std::string& sheet, const std::string& weapon,
                                 std::optional<Vec3> place) {
    const Ref<Unit::PC> unit = Global::Pool::AllocPC(data->Ani.Idx());
    bossData = data;
    unit->Init(data, this);
    unit->SetEquip(sheet, weapon);
    unit->LookAt(FAR_LEFT);
    if (place) unit->GameUnit::Spawn(*place);
    ctrlList.AddUnit(unit);
    boss = unit;
    return unit;
}

void BossFight::Begin(float seconds) {
    remainTime = seconds;
    OnLoad(0);
    InitRage();
    After(ZOOM_DELAY, [this] {
        if (bg) bg->InitCameraZoomInCapsuleKingdom();
    });
    BoundByCamera();
    SetState(STAGE_STATE::BATTLE);
}

BigInteger BossFight::GetBossHp() {
    return bKillBoss || !boss ? BigInteger::Zero : boss->NowHP().max(BigInteger::Zero);
}

// Goes to FAIL directly and not through Decide, so the dance that OnBattleEnd sets up is not asked
// for here.
void BossFight::OnConfirmGiveUp() {
    if (State() != STAGE_STATE::BATTLE || bEnd) return;
    isGiveUp = true;
    SetState(STAGE_STATE::FAIL);
}

void BossFight::RunAway() {
    if (!std::exchange(bEnd, true)) Decide(false);
}

void BossFight::OnBossDead(int idx) {
    if (bossData && idx == bossData->Idx()) bKillBoss = true;
}

void BossFight::OnPcDead(Unit::PC& pc) {
    damage.Set(pc.Data()->Idx(), pc.DamageMeter());
}

void BossFight::NextTick() {
    // Scaled like the fight: at a TimeScale of 2, a tick of 0.02 takes 0.04 off the waits and the
    // clock. WalkOff uses the bare deltaTime instead.
    const float passed = deltaTime * TimeScale();
    if (startWait > 0)
        startWait -= passed;
    else if (!Guard("BossFight.NextTick", [&] { Step(passed); }))
        GoHome();
}

void BossFight::Step(float passed) {
    switch (State()) {
        case STAGE_STATE::BATTLE: return Fight(passed);
        case STAGE_STATE::TIMEOUT: return TimeOut();
        case STAGE_STATE::END:
        case STAGE_STATE::FAIL:
            untilReport -= passed;
            if (untilReport < 0) Finish();
            return;
        case STAGE_STATE::WAIT: return WalkOff();
        default: return;
    }
}

// The clock stands in a pause, as the fighters do, and once the last blow has fallen.
void BossFight::Fight(float passed) {
    if (IsPause()) return;
    if (!bEnd && !bKillBoss) remainTime -= passed;
    // Exactly 0 still fights. A rest of 0.01 less a step of 0.02 gives -0.01, so this tick only
    // changes the state and the next one runs TimeOut.
    remainTime < 0 ? SetState(STAGE_STATE::TIMEOUT) : StepFight();
}

void BossFight::TimeOut() {
    for (const Ref<Unit::BaseCtrl>& ctrl : CtrlList::Ctrls(ctrlList.All())) {
        if (!StaysAfterTime(*ctrl)) {
            RemoveUnit(ctrl);
        } else if (auto& unit = static_cast<Unit::GameUnit&>(*ctrl); !unit.IsSummon() && !unit.IsDead()) {
            unit.SetState(UNIT_STATE::IDLE);
            unit.SetAni(UNIT_ANI::IDLE);
        }
    }
    if (boss) boss->StartRunAway();
    SetState(STAGE_STATE::END);
}

void BossFight::OnBattleEnd(bool pcWin) {
    if (pcWin) {
        ClearWithoutPC(true);
        After(WIN_DELAY, [this] {
            SetState(STAGE_STATE::END);
            for (const Ref<Unit::GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) unit->SetAni(UNIT_ANI::IDLE);
            OnClear(0);
        });
    } else {
        After(LOSS_DELAY, [this] {
            SetState(STAGE_STATE::FAIL);
            if (!boss || !BossDances()) return;
            boss->SetState(UNIT_STATE::DANCE);
            boss->SetAni(UNIT_ANI::DANCE);
        });
    }
    Guard("BossFight.OnBattleEnd", [] {
        ZYXAttachment::ClearActiveList();
        ArrageSceneObject(Global::Manager::Scene().GoLocal);
    });
}

void BossFight::Finish() {
    bEnd = true;  // so that the party walks off, and not at the boss
    // WAIT is set before Report because IsAwaited asks for that state when an answer arrives. The
    // count also comes first, so that GetDamage is complete for the report.
    SetState(STAGE_STATE::WAIT);
    CountThoseWhoStand();
    Report();
}

void BossFight::CountThoseWhoStand() {
    // The qualified call keeps to this class's OnPcDead, so a mode's own override is not told that
    // the living have died.
    for (const Ref<Unit::GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER))
        if (unit->GENERIC() == UNIT_GENERIC::PC_UNIT) BossFight::OnPcDead(static_cast<Unit::PC&>(*unit));
}

void BossFight::WalkOff() {
    walkTime -= deltaTime;
    for (const Ref<Unit::GameUnit>& unit : UnitList(UnitsOf(UNIT_GROUP::PLAYER))) {
        unit->SetState(UNIT_STATE::MOVE);
        unit->NextTick(deltaTime);
    }
    if (walkTime < 0) GoHome();
}

void BossFight::GoHome() {
    SetState(STAGE_STATE::IDLE);
    Core::Panels::Inst().LoadStageScene(false);
}

void BossFight::LeaveBecause(const std::string& result) {
    // IDLE ends the walk-off, whose GoHome would otherwise change the scene under the message. An
    // expired answer shows no message, so WAIT stays and walkTime still leads home.
    if (result != Net::Result::EXPIRED) SetState(STAGE_STATE::IDLE);
    GoHomeBecause(result);
}

}  // namespace App::Game
