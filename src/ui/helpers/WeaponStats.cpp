/*
 * Turns the passive rows of weapons and pet sets into stats for display, and finds the names of
 * stats. The weapon functions choose rows by their EquipPossess value; the set functions go from a
 * set's slots to single rows.
 */
#include "ui/helpers/WeaponStats.h"

#include "model/rules/WeaponUtil.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

namespace Util {

App::StatsList GetWeaponStats(App::Enum::WEAPON_APPLY kind, int weaponIdx) {
    App::StatsList stats;
    for (const auto row : Table::GenData().ArmsPassive.GetOr(weaponIdx))
        if (row.EquipPossess() == static_cast<int>(kind)) stats.push_back(Make<App::Stats>(row));
    return stats;
}

std::string NameOfStat(const App::Stats& stat) {
    // Two lookups, by target and then by type, lead to a text key; a key without a text gives an
    // empty name.
    const auto* names = Global::UI::Data().StatsName().Find(stat.Target());
    const std::string key = names ? names->GetOr(stat.Type()) : std::string();
    return Table::Reader().UIText.Contains(key) ? UIText(key) : std::string();
}

void SeparateHolyStat(int weaponIdx, App::StatsList& first, App::StatsList& second) {
    constexpr int WHILE_OWNED = 2;
    // Each row goes into exactly one list, as a stat of level 0.
    for (const auto& row : Table::GenData().ArmsPassive[weaponIdx])
        (row.EquipPossess() == WHILE_OWNED ? second : first).push_back(Make<App::Stats>(row, 0));
}

void SeparateHelperStat(int weaponIdx, App::StatsList& list) {
    // Takes the stats that the caller does not want and is dropped.
    App::StatsList others;
    SeparateHolyStat(weaponIdx, others, list);
}

App::StatsList GetBattlePetSetStatList(int setIdx) {
    const auto set = Table::Reader().PetArmsSet[setIdx];
    App::StatsList list;
    // Slots whose id has no row are skipped, so the list can be shorter than maxNumInSet.
    for (int j = 0; j < WeaponUtil::maxNumInSet; ++j)
        if (auto stat = MakeBattlePetSetStats(set.ActivateArmsPassive(j), set.ActivateLevel(j))) list.push_back(stat);
    return list;
}

Ref<App::Stats> MakeBattlePetSetStats(int passiveId, int level) {
    const auto row = Table::Reader().ArmsPassive.Find(passiveId);
    return row ? Make<App::Stats>(row, level) : nullptr;
}

}  // namespace Util
