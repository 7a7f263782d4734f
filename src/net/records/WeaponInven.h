#pragma once

#include <memory>
#include <set>

#include "net/protocol/StringMap.h"
#include "net/records/Stats.h"
#include "net/records/WeaponItem.h"

namespace App::Net {

// The owned weapons by id, and the bonus that merely owning them gives.
class WeaponInven : public StringMap<Ref<WeaponItem>> {
public:
    // Stores an item and links it to this inventory.
    void Set(int idx, const Ref<WeaponItem>& item);
    // Adds the item's copies to those held, or stores it; it is linked only by the next `Init`.
    void Add(const Ref<WeaponItem>& item);
    // Links every item and builds its stats. One whose rows are missing is logged and stays without stats.
    void Init();

    // The stats of the weapons that are not equipped, plus all transcendence bonuses; computed anew only after a
    // change. `equipped` names the weapons to take as equipped in place of their own marks.
    const Stats& GetHaveStats(const std::set<int>* equipped = nullptr);

private:
    friend struct WeaponItem;

    void AddHaveStats(const WeaponItem& item);
    void AddTranscendence(int weaponGrade, int step, int weapons);

    std::shared_ptr<bool> _bModified = std::make_shared<bool>(true);
    Stats _stats;
};

}  // namespace App::Net
