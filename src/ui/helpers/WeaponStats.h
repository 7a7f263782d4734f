#pragma once

#include "core/enums/WEAPON_APPLY.h"
#include "net/records/StatsList.h"

// The stats of weapons, sorted for display. Lists are added to.
namespace Util {

// What a weapon gives while it is worn, or merely owned, from its first level on. Empty when it gives nothing so.
App::StatsList GetWeaponStats(App::Enum::WEAPON_APPLY kind, int weaponIdx);
// Empty for a stat that has no words.
std::string NameOfStat(const App::Stats& stat);

// `second` gets those that count while the weapon is merely owned, `first` the rest.
void SeparateHolyStat(int weaponIdx, App::StatsList& first, App::StatsList& second);
void SeparateHelperStat(int weaponIdx, App::StatsList& list);  // only the former
App::StatsList GetBattlePetSetStatList(int setIdx);
Ref<App::Stats> MakeBattlePetSetStats(int passiveId, int level);  // none for an unknown id

}  // namespace Util
