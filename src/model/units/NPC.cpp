/*
 * Makes a monster or summon from a blank record and its table row, with its skills at level 1.
 */
#include "model/units/NPC.h"

#include "tables/Tables.h"
#include "tables/rows/CMonster.h"

namespace App::Data {

NPC::NPC(int npc, int level, Enum::UNIT_GROUP group) : Unit(Make<Net::Unit>(), Enum::UNIT_GENERIC::NPC_UNIT, group) {
    iBase->idx = npc;
    iBase->level.SetValue(level);
    iBase->grade.SetValue(1);
    Describe(Table::Reader().Monster.Find(npc), "npc");
    // Describe must have run, because the skills are listed in Desc.
    for (const UnitDesc::CSeqNo& skill : Desc->SkillSeq2) AddSkill(Make<Net::Skill>(skill.idx, 1));
}

void NPC::SetParent(Lease<Object> unit, Ref<Unit> itsData) {
    parent = std::move(unit);
    parentData = std::move(itsData);
}

const Net::Stats& NPC::GetStats() const {
    // Asks the summoner each time, so a summoner from a special mode passes on its fixed stats.
    return parentData ? parentData->GetStats() : Unit::GetStats();
}

}  // namespace App::Data
