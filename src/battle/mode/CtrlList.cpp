/*
 * Keeps the stepping list, the list of fighters and the lists of the sides in agreement. AddUnit
 * and DelUnit check before they change a list and throw on a mismatch, while Remove takes out what
 * it finds. SortUnits reorders only the list of fighters; the stepping order and the sides stay as
 * they are.
 */
#include "battle/mode/CtrlList.h"

#include "battle/units/GameUnit.h"
#include "model/units/Unit.h"

namespace App::Game {

namespace {

bool Holds(const UnitList& list, const Ref<Unit::GameUnit>& unit) {
    return std::ranges::find(list, unit) != list.end();
}

[[noreturn]] void Fail(const char* what, const Unit::GameUnit& unit) {
    throw GameError(Text::Format("{0}. uuid:{1}", what, unit.Data()->UUID));
}

}  // namespace

void CtrlList::AddUnit(Ref<Unit::GameUnit> unit) {
    // Both checks come before the first push, so a refused unit is in no list that did not hold it
    // before.
    if (Holds(units, unit)) Fail("__already_existed_unit", *unit);
    UnitList& side = map[unit->Data()->Group];
    if (Holds(side, unit)) Fail("__already_existed_unit_in_map", *unit);
    side.push_back(unit);
    units.push_back(unit);
    ctrls.push_back(unit);
}

void CtrlList::DelUnit(Ref<Unit::GameUnit> unit) {
    if (!Holds(units, unit)) Fail("__not_existed_unit", *unit);
    // Goes by the group the unit has now. If that changed after AddUnit, the unit is missing from
    // the new side and this throws; Remove searches every side instead.
    const auto side = map.find(unit->Data()->Group);
    if (side == map.end() || !Holds(side->second, unit)) Fail("__not_existed_unit_in_map", *unit);
    Remove(unit);
}

bool CtrlList::Remove(Ref<Unit::BaseCtrl> ctrl) {
    if (std::erase(units, ctrl) > 0)
        for (auto& [group, side] : map) std::erase(side, ctrl);
    return std::erase(ctrls, ctrl) > 0;
}

// Sorts by insertion: the order hardly changes from frame to frame, and this needs no memory of its own.
void CtrlList::SortUnits() {
    places.clear();
    for (const Ref<Unit::GameUnit>& unit : units) {
        const float x = unit->Position().x;
        // NaN compares false with everything and would block the sorting around it. As infinity,
        // such a unit goes to the right end.
        places.push_back(std::isnan(x) ? std::numeric_limits<float>::infinity() : x);
    }
    for (size_t next = 1; next < units.size(); ++next) {
        // The strict comparison leaves equal places in their order. For 3, 1, 2 the first pass
        // gives 1, 3, 2 and the second 1, 2, 3; units and places are swapped together so that they
        // keep matching.
        for (size_t i = next; i > 0 && places[i] < places[i - 1]; --i) {
            std::swap(places[i], places[i - 1]);
            std::swap(units[i], units[i - 1]);
        }
    }
}

Ref<Unit::GameUnit> CtrlList::Find(Enum::UNIT_GENERIC kind, int idx) const {
    // Follows the present order of the list, so right after SortUnits the leftmost match is found.
    for (const Ref<Unit::GameUnit>& unit : units)
        if (unit->GENERIC() == kind && unit->Data()->Desc->ID == idx) return unit;
    return nullptr;
}

}  // namespace App::Game
