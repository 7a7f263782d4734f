/*
 * Adds two skills to the player character: a summon called each time the unit's routine is made,
 * and a buff for the weakest ally that lacks it. The summon comes from GetNext before the ordinary
 * routine is taken up; the buff replaces the usual target search in FindTarget.
 */
#include "battle/kinds/DwarfUnit.h"

#include <algorithm>
#include "engine/base/Numbers.h"

#include "battle/kinds/Summon.h"
#include "battle/mode/GameMode.h"
#include "model/units/NPC.h"
#include "tables/Tables.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr int BUFF_SKILL = 4, SUMMON_SKILL = 5;

}  // namespace

void DwarfUnit::Reset(Ref<Game::GameMode> mode) {
    PC::Reset(std::move(mode));
    summon = nullptr;
}

Routine DwarfUnit::GetNext() {
    Guard("DwarfUnit.GetNext", [this] { CallOpeningSummon(); });
    // The ordinary routine is stored as the next one, and this one ends after a frame.
    iNext = GameUnit::GetNext();
    co_await Wait::Frame();
}

void DwarfUnit::CallOpeningSummon() {
    const Ref<CActive> skill = unit->Active.GetOr(SUMMON_SKILL);
    if (!skill) return;
    summon = manager->AddSummon(*this, ToInt(skill->Desc.KeyEvent(0)), ToInt(skill->Desc.Parameter(0)), -1);
    // The summon is given the skill that called it. A unit without that skill calls none.
    if (summon) summon->Data().As<App::Data::NPC>()->ActiveSkill = skill;
}

void DwarfUnit::FindTarget(bool bOnly) {
    if (!pSkill) return GameUnit::FindTarget(bOnly);
    if (pSkill->Idx() != BUFF_SKILL) return GameUnit::FindTarget(false);
    Guard("DwarfUnit.FindTarget", [this] { FindAllyToBuff(); });
}

void DwarfUnit::FindAllyToBuff() {
    const Game::UnitList* side = manager->GetUnitList(unit->Group);
    if (!side) return;
    // Sorted in a copy, so the mode's own list keeps its order. Allies with equal HP stay in that
    // order.
    Game::UnitList allies = *side;
    std::ranges::stable_sort(allies, CompareHP);

    const int buffGroup = Table::GenData().Buff[ToInt(pSkill->Desc.BuffPar(0))].front().BuffGroup();
    // Takes the ally with the least HP that is not on stand-by, not in the air and without a buff
    // of this group. If there is none, the skill is skipped.
    const auto ally = std::ranges::find_if(allies, [=](const Ref<GameUnit>& other) {
        return !other->Data()->IsStandBy && other->Data()->Desc->AirGround != UNIT_TYPE_AIRGROUND::AIR &&
               other->Buffs().FindBuffGroup(buffGroup) == -1;
    });
    if (ally == allies.end()) return SkipSkill();
    target = *ally;
    _state = UNIT_STATE::ATTACK_BEGIN;
}

float DwarfUnit::UseStandBySkill() {
    return pSkill ? SetAni(UNIT_ANI::SKILL, pSkill->Idx()) : 0;
}

bool DwarfUnit::CompareHP(const Ref<GameUnit>& x, const Ref<GameUnit>& y) {
    return x->NowHP() < y->NowHP();
}

bool DwarfUnit::CompareAtkType(const Ref<GameUnit>& x, const Ref<GameUnit>& y) {
    const UNIT_TYPE_ATK kind = x->Data()->Desc->Type1;
    return kind == y->Data()->Desc->Type1 ? CompareHP(x, y) : kind == UNIT_TYPE_ATK::LONG;
}

}  // namespace App::Unit
