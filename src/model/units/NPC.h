#pragma once

#include "model/units/Unit.h"

namespace App::Data {

// A monster or a summon, made for one appearance.
class NPC : public Unit {
public:
    NPC(int npc, int level, Enum::UNIT_GROUP group);

    // A summon fights with the bonuses of whoever called it: `unit` in the battle, and that unit's data.
    void SetParent(Lease<Object> unit, Ref<Unit> itsData);
    // The summoner as the battle's class: `Parent().As<GameUnit>()`.
    const Lease<Object>& Parent() const { return parent; }
    // The summoner's data, also once they have left the field; none for a monster.
    const Ref<Unit>& ParentData() const { return parentData; }

    const Net::Stats& GetStats() const override;
    int getCostume() const override { return iBase->costume; }

    Lease<CActive> ActiveSkill;  // the skill that summoned it

private:
    Lease<Object> parent;
    Ref<Unit> parentData;
};

}  // namespace App::Data
