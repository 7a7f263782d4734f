#pragma once

#include "net/records/StatsList.h"

// The stats of weapons, sorted for display. Lists are added to.
namespace Util {

// `second` gets those that count while the weapon is merely owned, `first` the rest.
void SeparateHolyStat(int weaponIdx, App::StatsList& first, App::StatsList& second);
void SeparateHelperStat(int weaponIdx, App::StatsList& list);  // only the former
App::StatsList GetBattlePetSetStatList(int setIdx);
Ref<App::Stats> MakeBattlePetSetStats(int passiveId, int level);  // none for an unknown id

}  // namespace Util
