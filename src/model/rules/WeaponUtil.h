#pragma once

#include <array>
#include <vector>

#include "core/enums/BATTLE_PET_ARMOR_PARTS_TYPE.h"
#include "core/enums/BATTLE_PET_LOCK_WEAPON_TYPE.h"
#include "net/records/BattlePet.h"
#include "tables/rows/CPetArmsSet.h"

namespace App::Net {
class WeaponInven;
}

// The sets of four part weapons that battle pets wear.
namespace WeaponUtil {

constexpr int maxNumInSet = 4;

// The weapon id that stands for a bare part, 1 to 4.
constexpr int BareWeapon(int part) {
    return 99000 + part;
}
constexpr bool IsBareWeapon(int weapon) {
    return weapon >= BareWeapon(1) && weapon <= BareWeapon(maxNumInSet);
}

// Head, face, body and arm; zeros for the empty row.
std::array<int, maxNumInSet> WeaponsOf(TBL::Data::CPetArmsSet set);

// Of the first set that lists the weapon: its index or 0, its row or the empty one, its weapons or none.
int GetBattlePetWeaponSetIndex(int weapon);
TBL::Data::CPetArmsSet GetBattlePetArmsSet(int weapon);
std::vector<int> GetBattlePetSetWeaponList(int weapon);
// The last set that lists it.
TBL::Data::CPetArmsSet GetBattlePetWeaponSet(int weapon);

// Four weapons of one set; four of no set count as the set 0.
bool IsFullSetBattlePetWeapons(const App::Net::BattleWeapons& parts);
bool IsFullSetBattlePetWeapons(const App::Net::BattleWeapons& parts, int setIndex);
int GetFullWeaponSetIdBattlePetWeapons(const App::Net::BattleWeapons& parts);

// Why the set's passive of that order (1 to 4) is locked, for a pet of the player that wears these parts.
App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE IsActiveBattlePetSetPassive(TBL::Data::CPetArmsSet set, int order,
                                                                   const App::Net::BattleWeapons& parts);
// The same by the levels of the owned weapons alone.
App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE LockByLevel(TBL::Data::CPetArmsSet set, int order,
                                                   const App::Net::WeaponInven& owned);
bool WearsWholeSet(TBL::Data::CPetArmsSet set, const App::Net::BattleWeapons& parts);

bool IsDefaultBattlePetWeapon(int weapon);
App::Enum::BATTLE_PET_ARMOR_PARTS_TYPE GetBattlePetArmorPartsType(int weapon);

}  // namespace WeaponUtil
