#pragma once

#include "core/enums/WeaponEnhanceState.h"
#include "tables/Tables.h"

// The red dots: whether the player can improve something right now. They only read, and keep nothing.
namespace Util {

// Anything on the pages of the unit; of a hero that the player lacks, that the hiring can be paid.
bool CheckUnitAlarm(int unitIdx);
bool CheckNextGradeAlarm(int charIdx);  // of whoever is in the party
bool CheckSkillEnabledAlarm(int charIdx);
bool CheckWeaponUpgradableAlarm(int unitIdx);
bool CheckHolyWeaponUpgradableAlarm(int unitIdx);
bool CheckWemblissWeaponUpgradableAlarm(int unitIdx = 0);  // the weapons of all battle pets
bool CheckWeaponTransAlarm();

// What stands between an owned weapon and its next level, which takes `need` copies and `cost` stones.
App::Enum::WeaponEnhanceState GetWeaponEnhanceState(int weaponIdx, int count, int grade, int need, int cost);
// The same for any weapon, without regard to its level cap.
App::Enum::WeaponEnhanceState GetWeaponEnhanceState2(int weaponIdx, int count, int grade, int need, int cost);

// Who sells it (the column ShopType); the empty row when nobody does.
constexpr int SINGLE_WEAPONS = 3;
TBL::Data::CArmsShop GetWeaponBuyInfo(int weaponIdx, int shopType = SINGLE_WEAPONS);

}  // namespace Util
