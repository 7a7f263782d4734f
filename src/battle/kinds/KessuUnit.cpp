/*
 * Gives a character its own choice of opening target and a dash that runs past the target before
 * it strikes. The flag isFirst sends the first FindTarget to FindFirstTarget; after that findState
 * decides between the search by findTargetOrder and GameUnit's own, and OnAttackEndEvent sets it.
 * UseSkill starts the loop animation of the dash, SkillING then moves the unit until it is far
 * enough beyond the target, and BeginSkill takes over.
 */
#include "battle/kinds/KessuUnit.h"

#include "battle/mode/GameMode.h"
#include "tables/Tables.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr int DASH_SKILL = 5, PVP_SKILL = 6;

}  // namespace

KessuUnit::KessuUnit() : findTargetOrder(Table::ConstInt("Kessu_First_Target")) {}

void KessuUnit::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    findState = FindTargetState::NOTFIND;
    isFirst = true;
    PC::Init(std::move(data), std::move(mode));
    iNext = GetNext();
}

void KessuUnit::Reset(Ref<Game::GameMode> mode) {
    findState = FindTargetState::NOTFIND;
    isFirst = true;
    PC::Reset(std::move(mode));
    iNext = GetNext();
}

void KessuUnit::FindTarget(bool bOnly) {
    Guard("KessuUnit.FindTarget", [&] {
        if (isFirst) {
            FindFirstTarget();
        } else if (eGENERIC == UNIT_GENERIC::NPC_UNIT && IsSkill(PVP_SKILL)) {
            FindNthTarget();
            _state = UNIT_STATE::ATTACK_BEGIN;
        } else if (findState == FindTargetState::NOTFIND) {
            if (!target || target->IsDead()) FindNthTarget();
            if (_state == UNIT_STATE::IDLE && target) _state = UNIT_STATE::MOVE;
        } else {
            GameUnit::FindTarget(bOnly);
        }
    });
}

void KessuUnit::FindFirstTarget() {
    const bool isDuel = Rules().isDuel;
    pSkill = isDuel ? unit->Active.At(PVP_SKILL) : NextSkill();
    _state = isDuel ? UNIT_STATE::ATTACK_BEGIN : UNIT_STATE::MOVE;
    FindNthTarget();
    isFirst = false;
}

void KessuUnit::FindNthTarget() {
    target = manager->FindUnit(*this, findTargetOrder);
    // The search by order may find nobody; then the common one decides.
    if (!target) GameUnit::FindTarget(false);
}

void KessuUnit::OnAttackEndEvent() {
    if (!Rules().isDuel || !IsSkill(PVP_SKILL)) {
        findState = FindTargetState::FIND;
        return;
    }
    findState = FindTargetState::NOTFIND;
    FindTarget(false);
    // Set after the search, which leaves an NPC_UNIT with this skill in ATTACK_BEGIN; the unit is
    // to move first.
    _state = UNIT_STATE::MOVE;
}

void KessuUnit::UseSkill() {
    if (!CheckUseSkill() || !CheckUseSkillMode()) {
        _state = UNIT_STATE::ATTACK_END;
        // Dropped, so that the next search does not hold on to this target.
        target = nullptr;
        return;
    }
    LookAt(target->Position());
    _state = UNIT_STATE::ATTACK_ING;
    pSkill->ParamIdx = 0;

    const int seqNo = pSkill->Idx();
    // Positive while the target lies ahead in the direction of the dash: an enemy at 8 with its
    // target at 5 gets 3. With a target already behind, the dash skill begins at once, without the
    // run.
    const float ahead = (target->Position().x - Position().x) * (unit->Group == UNIT_GROUP::ENEMY ? -1 : 1);
    if (seqNo == DASH_SKILL && ahead >= 0 && GetAniTime(UNIT_ANI::SKILL_LOOP, seqNo) > 0)
        SetAni(UNIT_ANI::SKILL_LOOP, seqNo);
    else if (seqNo != DASH_SKILL && !unit->Ani.Casts(seqNo - 1).empty())
        SetAni(UNIT_ANI::SKILL_CAST, seqNo);
    else
        BeginSkill();
}

void KessuUnit::SkillING() {
    if (!IsSkill(DASH_SKILL) || aniNow != UNIT_ANI::SKILL_LOOP) return;
    // With its target gone from the field there is nobody to run past.
    if (!target) return BeginSkill();

    const bool isEnemy = unit->Group == UNIT_GROUP::ENEMY;
    const float direction = isEnemy ? -1 : 1;
    // Outside the enemy group, Distance 2 and an own Width of 3 make 4, so with the target at 10
    // the unit runs to 14 and turns round; an enemy adds the target's Width plus 1 instead.
    const float beyond = pSkill->Desc.Distance() + (isEnemy ? target->Data()->Desc->Width + 1 : unit->Desc->Width - 1);
    if ((Position().x - target->Position().x) * direction >= beyond) {
        LookAt(target->Position());
        BeginSkill();
    } else {
        Move(direction * manager->MOVSPD(*unit, &buffs, 0) * manager->DeltaTime() * TimeScale());
    }
}

}  // namespace App::Unit
