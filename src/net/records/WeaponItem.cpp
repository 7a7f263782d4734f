/*
 * Keeps one weapon's numbers and rebuilds its stat lists when its level or step changes. SetLevel
 * and SetGrade run Init, mark the linked inventory modified and then raise the shared level-up
 * event, in that order, so that listeners find the new stats. Changing the number of copies does
 * none of this.
 */
#include "net/records/WeaponItem.h"

#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "net/records/WeaponInven.h"
#include "tables/Tables.h"
#include "tables/lookups/Lookups.h"
#include "tables/rows/CArms.h"

namespace App::Net {

FIELDS_OF(WeaponItem, _i, _c, _l, _e, _g);

namespace {

struct WeaponEvents {
    Event<WeaponItem&> levelUp;
};

}  // namespace

WeaponItem::WeaponItem(int idx, int level, int count) : _i(idx), _c(count), _l(level) {
    Init();
}

void WeaponItem::Init() {
    const auto weapon = Table::Reader().Arms.Find(_i);
    if (!weapon) {
        iType = 0;
        return;
    }
    const auto* passives = Table::GenData().ArmsPassive.Find(_i);
    // Thrown before the lists are cleared, so a failed rebuild keeps the old stats.
    if (!passives) throw GameError(Text::Format("WeaponItem. idx:{0}, ex:__not_existed_passive", _i));

    // The lists are emptied, not dropped: a screen may hold on to what GetStatList gave it.
    for (auto& [kind, list] : statsMap) list.Clear();
    for (const auto passive : *passives) {
        // At level 5, passives that open at 1 and 5 are built, and one that opens at 10 is not.
        if (_l < passive.OpenLevel()) continue;
        statLevel = _l;
        statsMap[static_cast<Enum::WEAPON_APPLY>(passive.EquipPossess())].push_back(Make<App::Stats>(passive));
    }
    iType = weapon.Type();
}

void WeaponItem::AddCount(int value) {
    // With 3 copies, -3 leaves 0 and -4 throws.
    if (_c + value < 0) throw GameError("__not_enough_item_count");
    _c += value;
}

void WeaponItem::SetLevel(int value) {
    _l = value;
    Upgraded();
}

void WeaponItem::SetGrade(int value) {
    _g = value;
    Upgraded();
}

void WeaponItem::SetEquip(bool flag) {
    _e = flag;
    MarkModified();
}

const StatsList& WeaponItem::GetStatList(Enum::WEAPON_APPLY kind) const {
    // Static, so that the reference returned for a missing kind stays valid.
    static const StatsList none;
    const auto found = statsMap.find(kind);
    return found == statsMap.end() ? none : found->second;
}

void WeaponItem::SetMap(WeaponInven& inventory) {
    if (inventoryModified) return;
    inventoryModified = inventory._bModified;
    // The inventory's cached totals may not yet include the item that was just linked.
    MarkModified();
}

Event<WeaponItem&>& WeaponItem::LevelUpEvt() {
    return Service<WeaponEvents>().levelUp;
}

void WeaponItem::Upgraded() {
    Init();
    MarkModified();
    LevelUpEvt()(*this);
}

void WeaponItem::MarkModified() {
    if (inventoryModified) *inventoryModified = true;
}

}  // namespace App::Net
