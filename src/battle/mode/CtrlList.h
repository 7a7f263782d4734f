#pragma once

#include <map>
#include <vector>

#include "core/enums/UNIT_GENERIC.h"
#include "core/enums/UNIT_GROUP.h"
#include "engine/base/Ref.h"

namespace App::Unit {
class BaseCtrl;
class GameUnit;
}  // namespace App::Unit

namespace App::Game {

using UnitList = std::vector<Ref<Unit::GameUnit>>;

// A side's list is made with its first unit, keeps the order in which they came, and stays when it is empty.
using UnitMap = std::map<Enum::UNIT_GROUP, UnitList>;

// All that a mode steps, in the order of stepping, and two views of those who fight: all of them, and each side.
class CtrlList {
public:
    using Ctrls = std::vector<Ref<Unit::BaseCtrl>>;

    // Into all three lists, and out of them. They throw for a unit that is there already, or is not.
    void AddUnit(Ref<Unit::GameUnit> unit);
    void DelUnit(Ref<Unit::GameUnit> unit);

    // For what is only stepped: projectiles, the helper, the pet.
    void Add(Ref<Unit::BaseCtrl> ctrl) { ctrls.push_back(std::move(ctrl)); }

    // Out of whichever lists hold it, without asking it anything. False when none did.
    bool Remove(Ref<Unit::BaseCtrl> ctrl);

    // The first with that description id; none when there is none.
    Ref<Unit::GameUnit> GetPC(int idx) const { return Find(Enum::UNIT_GENERIC::PC_UNIT, idx); }
    Ref<Unit::GameUnit> GetBattlePet(int idx) const { return Find(Enum::UNIT_GENERIC::BATTLE_PET_UNIT, idx); }

    // Orders Units() from left to right; those at one place keep their order.
    void SortUnits();

    const Ctrls& All() const { return ctrls; }
    const UnitList& Units() const { return units; }
    const UnitMap& Map() const { return map; }

private:
    Ref<Unit::GameUnit> Find(Enum::UNIT_GENERIC kind, int idx) const;

    Ctrls ctrls;
    UnitList units;
    UnitMap map;
    std::vector<float> places;  // of `units`, while they are sorted
};

}  // namespace App::Game
