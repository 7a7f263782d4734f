// How the ground passes, and what a dash does.
#include "battle/show/Background.h"
#include "battle/units/GameUnit.h"
#include "battle/units/UnitSnapshot.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::CAVE_EVENT_TYPE;
using Enum::STATS;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;
using Unit::GameUnit;

namespace {

constexpr float TUMBLE_REACH = 2;
constexpr float SCREEN_EDGE = -17;
constexpr float DECISEC_TICK = 0.1f;  // a step of the dash gauge
constexpr float DARKEST_METRES = 500;

}  // namespace

float Cave::MOVETOPOSSPD() const {
    if (!IsTraveling()) return 0;
    return mps * TimeScale() * (isDashing ? Table::Const("Cave_DashBonus_Spd") : 1);
}

// The ground takes the dead along, and enemies while the party dashes: dead ones then go twice as fast.
void Cave::OnUnitStepped(GameUnit& unit) {
    const float way = MOVETOPOSSPD() * DeltaTime();
    if (unit.State() == UNIT_STATE::MOVE_NO_TARGET) return MoveToOriginalPos(unit, way);
    if (unit.IsDead()) unit.Move(-way);
    if (IsDashing() && unit.Data()->Group == UNIT_GROUP::ENEMY) unit.Move(-way);
}

void Cave::MoveToOriginalPos(GameUnit& runner, float way) {
    const float x = runner.Position().x, home = runner.originalPosition.x;
    if (runner.IsDashing())
        for (const Ref<GameUnit>& foe : Unit::UnitSnapshot(UnitsOf(UNIT_GROUP::ENEMY)))
            if (foe->Position().x - x < TUMBLE_REACH) foe->StartTumble();
    // Not past it: at a high speed the hero would tremble around his place.
    if (std::abs(x - home) > GameUnit::APPROX_DIST) runner.Move(std::clamp(home - x, -way, way));
}

void Cave::MoveBg() {
    if (const float way = MOVETOPOSSPD() * DeltaTime(); way != 0) {
        SetModeRun();
        CheckEventChangeDist(way);
        if (isCaveEnded) return;
    }
    if (bg) {
        bg->BgLoop(MOVETOPOSSPD(), DeltaTime());
        bg->ChangeEffTint(std::min(totalDistanceTraveled / DARKEST_METRES, 1.0f));
    }
    MoveCaveItems();
}

// Only the place that is reached begins; what a long step has passed does not.
void Cave::CheckEventChangeDist(float way) {
    const float metres = distanceMultiplier * way;
    totalDistanceTraveled += metres;
    for (auto& [idx, distance] : charDistance)
        if (GetUnit(idx)) distance += metres;

    CaveScreen* screen = Screen();
    const int cave = Data::CaveEventManager::CaveAt(totalDistanceTraveled);
    if (std::exchange(currentCaveId, cave) != cave) {
        if (!LoadCave()) return OnCaveBattleLose();
        ceManager.GoToNextCave(cave);
        if (screen) screen->InitMiniMap(ceManager.RewardDistList(), totalDistanceTraveled);
    }
    const int slot = Data::CaveEventManager::SlotAt(totalDistanceTraveled);
    if (std::exchange(currentSlot, slot) != slot) SetCaveEvent(ceManager.GetCaveEvent(slot), false, false);
    if (screen) screen->UpdateMiniMap(totalDistanceTraveled);
}

// What is taken may put new things on the way.
void Cave::MoveCaveItems() {
    float front = -9999;
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) front = std::max(front, unit->Position().x);
    const float step = -MOVETOPOSSPD() * DeltaTime() * TimeScale();
    for (const Ref<Unit::CaveItem>& item : std::vector(caveItemList)) {
        item->CheckDistanceAndTrigger(front);
        if (item->CheckDestroyAndMove(SCREEN_EDGE, step)) std::erase(caveItemList, item);
    }
}

void Cave::SetModePause() {
    if (CaveScreen* screen = Screen()) screen->SetBloodScreen(false);
    StopDash();
    isTraveling = isTimePassing = false;
    SetUnitStates(UNIT_STATE::IDLE, UNIT_GROUP::PLAYER);
    SetUnitStates(UNIT_STATE::IDLE, UNIT_GROUP::ENEMY);
}

void Cave::SetModeRun() {
    if (!isTraveling) SetWarning(isWarningRedOn);
    isTraveling = isTimePassing = true;
    SetUnitStates(UNIT_STATE::MOVE_NO_TARGET, UNIT_GROUP::PLAYER);
}

void Cave::SetModeMove() {
    SetWarning(isWarningRedOn);
    isTraveling = false;
    isTimePassing = true;
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) unit->LeaveUsedSkill();
    SetUnitStates(UNIT_STATE::MOVE, UNIT_GROUP::PLAYER);
    SetUnitStates(UNIT_STATE::MOVE, UNIT_GROUP::ENEMY);
}

// Units that take the state up act on it at once. The others do not: their clocks would run twice as fast on the way.
void Cave::SetUnitStates(UNIT_STATE state, UNIT_GROUP side) {
    for (const Ref<GameUnit>& unit : UnitList(UnitsOf(side))) {
        if (unit->State() == state) continue;
        unit->SetState(state);
        if (unit->State() == state) unit->NextTick(DeltaTime());
    }
}

// The constants name a second's worth.
void Cave::UpdateDashGauge() {
    if (!IsTimePassing() || (dashTime += DeltaTime()) < DECISEC_TICK) return;
    dashTime -= DECISEC_TICK;
    if (!isDashing) return AddDashGauge(Table::Const("Cave_DashGuage_Get") * DECISEC_TICK);
    MinusDashGauge(Table::Const("Cave_DashGuage_Use") * DECISEC_TICK);
    if (dashGauge <= 0) StopDash();
}

// What a pet wears counts for everybody, so anybody's stats will do.
void Cave::AddDashGauge(float amount) {
    const UnitList party = Party();
    if (!party.empty()) amount *= 1 + party.front()->Data()->GameStats().Get(STATS::CAVE_DASH_GAIN_UP);
    dashGauge = std::min(Table::Const("Cave_DashGuage_Max"), dashGauge + Buffed(STATS::CAVE_DASH_GAIN_UP, amount));
}

void Cave::MinusDashGauge(float amount) {
    dashGauge = std::max(0.0f, dashGauge - Buffed(STATS::CAVE_DASH_REDUCTION, amount));
}

// The amount with the buffs of the first in the party who has any.
float Cave::Buffed(STATS stat, float amount) const {
    for (const Ref<GameUnit>& unit : Party())
        if (!unit->Buffs().IsEmpty()) return unit->Buffs().ApplyBuff_FLOAT(stat, amount);
    return amount;
}

bool Cave::CanStartDash() const {
    return dashGauge >= Table::Const("Cave_DashGuage_Max") &&
           (IsTraveling() || caveEventType == CAVE_EVENT_TYPE::BATTLE_NORMAL);
}

void Cave::TryStartDash() {
    if (isDashing || !isGameStatePlay || !CanStartDash()) return;
    if (!IsTraveling()) DashKill();
    StartDash();
}

void Cave::StartDash() {
    isDashing = true;
    dashTime = 0;
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) {
        unit->LookAt(GameUnit::LOOK_RIGHT);
        unit->PlayDashFx();
    }
}

void Cave::StopDash() {
    if (!std::exchange(isDashing, false)) return;
    dashTime = 0;
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) unit->StopDashFx();
    for (const Ref<GameUnit>& foe : UnitList(UnitsOf(UNIT_GROUP::ENEMY))) foe->ForceDie(false);
}

// Foes at the party's heels, or behind it, die.
void Cave::DashKill() {
    float rear = 0;
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) rear = std::min(rear, unit->Position().x);
    for (const Ref<GameUnit>& foe : UnitList(UnitsOf(UNIT_GROUP::ENEMY)))
        if (foe->Position().x <= rear) foe->ForceDie(false);
}

}  // namespace App::Game
