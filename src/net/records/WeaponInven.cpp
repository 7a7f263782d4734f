/*
 * Stores owned weapons and caches the bonus they give. A shared modified flag, which linked items
 * also set, makes GetHaveStats rebuild its totals: first the stats of unequipped weapons, then the
 * transcendence bonuses, counted by weapon grade and step.
 */
#include "net/records/WeaponInven.h"

#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"

namespace App::Net {

void WeaponInven::Set(int idx, const Ref<WeaponItem>& item) {
    item->SetMap(*this);
    // Named in full, because an unqualified Set would call this method again without end.
    StringMap::Set(idx, item);
}

void WeaponInven::Add(const Ref<WeaponItem>& item) {
    if (const Ref<WeaponItem> held = GetOr(item->Idx()))
        held->AddCount(item->Count());
    else
        StringMap::Set(item->Idx(), item);
}

void WeaponInven::Init() {
    for (const Ref<WeaponItem>& item : Values()) {
        Guard("WeaponInven.Init", [&] {
            // Linked before Init, so an item that throws there still marks the inventory when it
            // changes later.
            item->SetMap(*this);
            item->Init();
        });
    }
}

const Stats& WeaponInven::GetHaveStats(const std::set<int>* equipped) {
    if (!*_bModified) return _stats;
    _stats.Clear();

    OrderedMap<int, OrderedMap<int, int>> transcended;  // weapon grade -> step -> weapons
    for (const auto& [id, item] : *this) {
        const auto weapon = Table::Reader().Arms.Find(item->Idx());
        if (weapon && item->Grade() > 0) ++transcended[weapon.Grade()][item->Grade()];
        if (!(equipped ? equipped->contains(item->Idx()) : item->Equipped())) AddHaveStats(*item);
    }
    for (const auto& [weaponGrade, steps] : transcended)
        for (const auto& [step, weapons] : steps) AddTranscendence(weaponGrade, step, weapons);

    *_bModified = false;
    return _stats;
}

void WeaponInven::AddHaveStats(const WeaponItem& item) {
    for (const Ref<App::Stats>& stat : item.GetStatList(Enum::WEAPON_APPLY::HAVE))
        if (stat->Target() != Enum::STAT_TARGET::UNIT)
            _stats[stat->Type()] += stat->GetValue(item.StatLevel(), item.Grade());
}

void WeaponInven::AddTranscendence(int weaponGrade, int step, int weapons) {
    const auto row = Table::Reader().ArmsTranscendence[weaponGrade];
    // A step includes those below it: three weapons at step 2 add 3 times Parameter(0) and 3 times
    // Parameter(1). Steps beyond the row's length add nothing more.
    for (int i = 0; i < std::min(step, row.TypeLength()); ++i)
        _stats[static_cast<Enum::STATS>(row.Type(i))] += static_cast<float>(weapons) * row.Parameter(i);
}

}  // namespace App::Net
