#pragma once

#include <map>
#include <memory>

#include "core/enums/WEAPON_APPLY.h"
#include "core/json/Record.h"
#include "engine/base/Event.h"
#include "net/records/StatsList.h"

namespace App::Net {

class WeaponInven;

// One owned weapon, with the stats that its level has opened.
struct WeaponItem : Core::Record {
    int _i = 0;
    int _c = 0;  // copies
    int _l = 0;
    int _e = 0;  // 1: equipped
    int _g = 0;  // transcendence step
    HAS_FIELDS;

    WeaponItem() = default;
    WeaponItem(int idx, int level, int count);

    int Idx() const { return _i; }
    int Count() const { return _c; }
    int Level() const { return _l; }
    int Grade() const { return _g; }
    bool Equipped() const { return _e == 1; }
    // The level at which the stats were last built.
    int StatLevel() const { return statLevel; }
    // The unit type that wields it; 0 for a weapon that the tables do not know.
    int Type() const { return iType; }

    // Builds the stat lists. Throws for a known weapon without ArmsPassive rows.
    void Init();
    // Throws, and changes nothing, when fewer than no copies would be left.
    void AddCount(int value);
    void SetCount(int value) { _c = value; }
    void SetLevel(int value);
    void SetGrade(int value);
    void SetEquip(bool flag);
    // Empty when the weapon has no stat of that kind.
    const StatsList& GetStatList(Enum::WEAPON_APPLY kind) const;
    // From now on changes mark that inventory modified. An item keeps its first inventory.
    void SetMap(WeaponInven& inventory);

    // Raised when any weapon's level or step was set; the model refreshes the party's stats on it.
    static Event<WeaponItem&>& LevelUpEvt();

private:
    void Upgraded();
    void MarkModified();

    int statLevel = 0;
    int iType = 0;
    std::map<Enum::WEAPON_APPLY, StatsList> statsMap;
    std::shared_ptr<bool> inventoryModified;  // shared, since an item may outlive its inventory
};

}  // namespace App::Net
