/*
 * Finds whom a unit acts on and decides what it does when there is nobody. FindTarget() lets
 * ChooseTarget() pick by the type of pSkill, then turns to the goal, flees, starts a rage walk or
 * leaves the choice between attack and move to FindTarget2(). search.failures carries over from
 * search to search and leads to flight. CheckUseSkill() and CheckUseSkillMode() also guard the
 * start of a skill and each of its hits.
 */
#include "battle/mode/GameMode.h"
#include "battle/units/GameUnit.h"

namespace App::Unit {

using Enum::SKILL_TYPE;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;
using Enum::UNIT_TYPE_AIRGROUND;

namespace {

constexpr int FAILURES_BEFORE_FLIGHT = 9;
constexpr int FARTHEST_FIRST = 2;

SKILL_TYPE TypeOf(const Data::CActive& skill) {
    return static_cast<SKILL_TYPE>(skill.Desc.Type());
}

bool CanAimAt(const Data::CActive& skill, const GameUnit& other) {
    const auto reach = static_cast<UNIT_TYPE_AIRGROUND>(skill.Desc.AirGround());
    return reach == UNIT_TYPE_AIRGROUND::BOTH || reach == other.Data()->Desc->AirGround;
}

// A karma skill counts by the mark that GetNextSkill() puts on it, not by its level.
bool IsLearned(const Data::CActive& skill) {
    return skill.Desc.IsKarmaSkill() == 1 ? skill.mythSkillIdx == skill.Desc.ID() : skill.Level() >= 1;
}

}  // namespace

UNIT_GROUP GameUnit::AttackGroup() const {
    switch (unit->Group) {
        case UNIT_GROUP::PLAYER: return UNIT_GROUP::ENEMY;
        case UNIT_GROUP::ENEMY: return UNIT_GROUP::PLAYER;
        default: return UNIT_GROUP::NONE;
    }
}

// With bOnly the target is chosen again but FindTarget2() is left out, so the unit is not sent to
// ATTACK_BEGIN or MOVE by it. Flight, the rage walk and the turn to the goal can still happen. The
// local Ref holds the skill even if pSkill changes during the search.
void GameUnit::FindTarget(bool bOnly) try {
    const Ref<CActive> skill = pSkill ? pSkill.Lock() : NextSkill();
    if (!skill) return;

    ChooseTarget(*skill);
    search.moveTarget = nullptr;

    const int enableCnt = target ? 0 : manager->GetUnitCount(AttackGroup(), false);
    if (!target && enableCnt == 0 && !manager->IsBonusStage() && !IsFenced()) {
        SetState(UNIT_STATE::ATTACK_END);
        if (unit->Group == UNIT_GROUP::PLAYER) TurnToGoal();
        return;
    }

    if (IsFenced()) {
        if (!IsStandBy()) {
            // Must come before the rage search, which gives up while a target is set: a target
            // beyond the fence would block it.
            IgnoreTargetOutsideOfScreen();
            if (RageModeFindTarget(*skill)) return;
        }
    } else if ((!IsStandBy() && RunAwayIfTargetingFails(enableCnt)) || RageModeFindTarget(*skill)) {
        return;
    }
    if (!bOnly) FindTarget2(*skill, !IsFenced());
} catch (const std::exception& error) {
    ReportException("GameUnit.FindTarget", error);
    pSkill = nullptr;  // the next search tries the next skill
}

void GameUnit::ChooseTarget(const CActive& skill) {
    // The order decides: helping skills pick an ally before any taunt is looked at, and a taunt
    // goes before the choice by distance. A BUFF whose Parameter(0) is not 1 is aimed like an
    // attack.
    if (TypeOf(skill) == SKILL_TYPE::BUFF && skill.Desc.Parameter(0) == 1)
        ChooseAlly(true);
    else if (TypeOf(skill) == SKILL_TYPE::MOVE_BACK_AND_BUFF)
        ChooseAlly(false);
    else if (const Ref<GameUnit> taunter = FindTaunter(skill))
        target = taunter;
    else if (skill.Desc.TargetDistOrder() == FARTHEST_FIRST)
        target = manager->FindFarUnit(*this);
    else
        target = manager->FindUnit(*this);
}

// The living ally with the fewest HP; nobody can help those who wait off-stage. A heal looks at the whole side; a leap
// back starts from the unit itself and passes over the first of the side.
void GameUnit::ChooseAlly(bool firstCounts) {
    const Game::UnitList* allies = manager->GetUnitList(unit->Group);
    if (!allies) return;
    GameUnit* weakest = firstCounts ? nullptr : this;
    for (size_t place = firstCounts ? 0 : 1; place < allies->size(); ++place) {
        GameUnit& ally = *(*allies)[place];
        if (ally.IsDead() || ally.IsStandBy()) continue;
        // Only strictly fewer HP replace the choice, so of equals the earlier stays: at 80, 50, 50
        // the second unit is taken.
        if (!weakest || ally.hp.now < weakest->hp.now) weakest = &ally;
    }
    target = weakest;
}

// The foe who taunts this unit; of several, the one furthest to the right.
Ref<GameUnit> GameUnit::FindTaunter(const CActive& skill) const {
    GameUnit* taunter = nullptr;
    for (const Ref<GameUnit>& foe : manager->UnitsOf(AttackGroup())) {
        if (!foe->buffs.Has(Enum::BUFF_TYPE::AGGROS) || foe->IsStandBy() || foe->hp.now <= 0 || !CanAimAt(skill, *foe))
            continue;
        if (!taunter || foe->CompareTo(*taunter) > 0) taunter = foe.Get();
    }
    return taunter;
}

bool GameUnit::CanPartyHitFlyers() const {
    for (const Ref<GameUnit>& member : manager->UnitsOf(UNIT_GROUP::PLAYER)) {
        if (member->IsStandBy()) continue;
        for (const auto& [seqNo, skill] : member->unit->Active)
            if (IsLearned(*skill) && skill->Desc.AirGround() != static_cast<int>(UNIT_TYPE_AIRGROUND::GROUD))
                return true;
    }
    return false;
}

void GameUnit::TurnToGoal() {
    isClearStage = true;
    LookAt(LOOK_RIGHT);
    SetAni(Enum::UNIT_ANI::RUN);
}

bool GameUnit::FindTarget2(const CActive& skill, bool isToRunRightAfterMobsDie) {
    if (target) {
        // Helping allies is no success while the party cannot get at the enemy.
        const bool helps = TypeOf(skill) == SKILL_TYPE::BUFF || TypeOf(skill) == SKILL_TYPE::MOVE_BACK_AND_BUFF;
        if (!helps || CanPartyHitFlyers())
            search.failures = 0;
        else if (!rage.isOn)
            ++search.failures;
        _state = CheckUseSkill() && CheckUseSkillMode() ? UNIT_STATE::ATTACK_BEGIN : UNIT_STATE::MOVE;
        return false;
    }

    // Also clears an ATTACK_DELAY, from which SetState() below would refuse ATTACK_END.
    _state = UNIT_STATE::IDLE;
    const auto isOutOfReach = [&](const Ref<GameUnit>& foe) {
        return !foe->IsDead() && IsInField(foe->Position().x) && !CanAimAt(skill, *foe);
    };
    // A living foe in the field that this skill cannot aim at is a reason to move on, so that the
    // next search tries another skill.
    if (Rules().triesSkillsAlone || std::ranges::any_of(manager->UnitsOf(AttackGroup()), isOutOfReach)) NextSkill();
    if (rage.isOn) return false;
    if (manager->GetUnitCount(AttackGroup(), true) >= 1) {
        ++search.failures;
        return false;
    }
    if (!isToRunRightAfterMobsDie || manager->IsBonusStage()) return false;  // nobody runs past the dance

    isClearStage = true;
    SetState(UNIT_STATE::ATTACK_END);
    if (unit->Group == UNIT_GROUP::PLAYER) TurnToGoal();
    return true;
}

bool GameUnit::RageModeFindTarget(const CActive& skill) {
    if (target || !rage.isOn) return false;
    for (const Ref<GameUnit>& foe : manager->UnitsOf(AttackGroup())) {
        if (foe->hp.now < 1 || !CanAimAt(skill, *foe)) continue;
        // The first foe in the list that fits is taken, however far away it is. It becomes the
        // target only when WalkToTarget() has brought the unit into reach.
        search.moveTarget = foe;
        _state = UNIT_STATE::MOVE;
        return true;
    }
    return false;
}

void GameUnit::IgnoreTargetOutsideOfScreen() {
    if (target && (target->State() == UNIT_STATE::TUMBLE || !IsInField(target->Position().x))) target = nullptr;
}

bool GameUnit::RunAwayIfTargetingFails(int enableCnt) {
    if (enableCnt < 1 || target || unit->Group != UNIT_GROUP::PLAYER) return false;
    // Failed searches add up one by one, so after nine of them the next one starts the flight,
    // unless somebody on stage has learned a skill that reaches flyers.
    if (search.failures < FAILURES_BEFORE_FLIGHT || CanPartyHitFlyers()) return false;
    _state = UNIT_STATE::RUN_AWAY;
    return true;
}

// Only the distance along x counts. With a Distance of 2 and widths of 0.5 and 0.7 the reach is
// 3.2, and a gap of exactly 3.2 is still too far. A unit on stand-by is not measured, and a dead
// target rules out SINGLE skills only.
bool GameUnit::CheckUseSkill(Ref<GameUnit> other) const {
    if (!other) other = target;
    if (IsDead() || !pSkill || !other) return false;
    if (pSkill->Desc.RangeType() == static_cast<int>(Enum::SKILL_RANGE::SINGLE) && other->IsDead()) return false;
    if (IsStandBy()) return true;
    const float reach = pSkill->Distance + unit->Desc->Width + other->unit->Desc->Width;
    return std::abs(other->Position().x - Position().x) < reach;
}

bool GameUnit::CheckUseSkillMode() const {
    if (!pSkill) return false;
    const TBL::Data::CActive row = pSkill->Desc;
    for (int i = 0; i < row.UnableModLength(); ++i)
        if (row.UnableMod(i) == static_cast<int>(Rules().kind)) return false;
    return true;
}

}  // namespace App::Unit
