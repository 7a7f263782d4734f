#include "ui/helpers/WeaponStats.h"

#include "model/rules/WeaponUtil.h"
#include "tables/Tables.h"

namespace Util {

void SeparateHolyStat(int weaponIdx, App::StatsList& first, App::StatsList& second) {
    constexpr int WHILE_OWNED = 2;
    for (const auto& row : Table::GenData().ArmsPassive[weaponIdx])
        (row.EquipPossess() == WHILE_OWNED ? second : first).push_back(Make<App::Stats>(row, 0));
}

void SeparateHelperStat(int weaponIdx, App::StatsList& list) {
    App::StatsList others;
    SeparateHolyStat(weaponIdx, others, list);
}

App::StatsList GetBattlePetSetStatList(int setIdx) {
    const auto set = Table::Reader().PetArmsSet[setIdx];
    App::StatsList list;
    for (int j = 0; j < WeaponUtil::maxNumInSet; ++j)
        if (auto stat = MakeBattlePetSetStats(set.ActivateArmsPassive(j), set.ActivateLevel(j))) list.push_back(stat);
    return list;
}

Ref<App::Stats> MakeBattlePetSetStats(int passiveId, int level) {
    const auto row = Table::Reader().ArmsPassive.Find(passiveId);
    return row ? Make<App::Stats>(row, level) : nullptr;
}

}  // namespace Util
