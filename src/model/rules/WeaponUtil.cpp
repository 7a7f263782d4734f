/*
 * Answers which set a battle pet's weapon belongs to, whether the worn parts make up a whole set,
 * and whether a passive of that set is open. Membership is found by scanning the PetArmsSet table,
 * so a call costs a walk through its rows. FullSetOf starts from the parts and finds their set,
 * while WearsWholeSet starts from a given set and looks for each of its weapons.
 */
#include "model/rules/WeaponUtil.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/Cparts.h"

namespace WeaponUtil {
namespace {

using App::Net::BattleWeapons;
using TBL::Data::CPetArmsSet;
using Lock = App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE;

constexpr int DEFAULT_WEAPON_GRADE = 9;

bool Lists(CPetArmsSet set, int weapon) {
    return std::ranges::count(WeaponsOf(set), weapon) > 0;
}

// The set of the first part, when a whole set's worth of parts share it.
std::optional<int> FullSetOf(const BattleWeapons& parts) {
    if (parts.IsEmpty()) return {};
    // Only the first part's set is tried. Parts of the sets 7, 7, 7, 7 give 7; with 7, 7, 7, 3
    // only three match, so there is none. Weapons that no set lists have the index 0 and match one
    // another.
    const int set = GetBattlePetWeaponSetIndex(parts.EntryAt(0).second);
    const auto inSet = [set](const auto& part) { return GetBattlePetWeaponSetIndex(part.second) == set; };
    return std::ranges::count_if(parts, inSet) >= maxNumInSet ? std::optional(set) : std::nullopt;
}

}  // namespace

std::array<int, maxNumInSet> WeaponsOf(CPetArmsSet set) {
    if (!set) return {};
    return {set.SetArmsHead(), set.SetArmsFace(), set.SetArmsBody(), set.SetArmsArm()};
}

CPetArmsSet GetBattlePetArmsSet(int weapon) {
    for (const auto [index, set] : Table::Reader().PetArmsSet)
        if (Lists(set, weapon)) return set;
    return {};
}

CPetArmsSet GetBattlePetWeaponSet(int weapon) {
    // Differs from GetBattlePetArmsSet only for a weapon that several sets list: this one runs
    // through the whole table and keeps the last match.
    CPetArmsSet last;
    for (const auto [index, set] : Table::Reader().PetArmsSet)
        if (Lists(set, weapon)) last = set;
    return last;
}

int GetBattlePetWeaponSetIndex(int weapon) {
    const CPetArmsSet set = GetBattlePetArmsSet(weapon);
    return set ? set.Index() : 0;
}

std::vector<int> GetBattlePetSetWeaponList(int weapon) {
    const CPetArmsSet set = GetBattlePetArmsSet(weapon);
    if (!set) return {};
    const auto weapons = WeaponsOf(set);
    return {weapons.begin(), weapons.end()};
}

bool IsFullSetBattlePetWeapons(const BattleWeapons& parts) {
    return FullSetOf(parts).has_value();
}

bool IsFullSetBattlePetWeapons(const BattleWeapons& parts, int setIndex) {
    // An empty optional equals no number, so asking for set 0 is true only for four parts without
    // a set, not for an incomplete one.
    return FullSetOf(parts) == setIndex;
}

int GetFullWeaponSetIdBattlePetWeapons(const BattleWeapons& parts) {
    // 0 stands both for no full set and for four parts without a set; IsFullSetBattlePetWeapons
    // tells the two apart.
    return FullSetOf(parts).value_or(0);
}

bool WearsWholeSet(CPetArmsSet set, const BattleWeapons& parts) {
    const auto worn = [&](int weapon) { return std::ranges::count(parts, weapon, &BattleWeapons::Entry::second) > 0; };
    // The empty row is turned away first, as its weapons would all be 0.
    return set && std::ranges::all_of(WeaponsOf(set), worn);
}

Lock LockByLevel(CPetArmsSet set, int order, const App::Net::WeaponInven& owned) {
    std::optional<int> lowest;
    // Weapons that the player does not own are skipped, so the lowest level is that of the owned
    // ones: levels 5, 8 and 3 give 3.
    for (const int weapon : WeaponsOf(set))
        if (const auto* item = owned.Find(weapon))
            lowest = std::min((*item)->Level(), lowest.value_or((*item)->Level()));
    if (!lowest) return Lock::NEED_WEAPON_LEVEL;
    // Orders count from 1 and the activation levels from 0, so order 2 reads ActivateLevel(1). The
    // range is checked before the read, and an order outside it ends as NEED_SET_LEVEL.
    const bool active = order >= 1 && order <= maxNumInSet && *lowest >= set.ActivateLevel(order - 1);
    return active ? Lock::NONE : Lock::NEED_SET_LEVEL;
}

Lock IsActiveBattlePetSetPassive(CPetArmsSet set, int order, const BattleWeapons& parts) {
    // The parts only settle whether the set is worn; the levels come from the player's own
    // inventory.
    return WearsWholeSet(set, parts) ? LockByLevel(set, order, Global::Data::User().WeaponInven()) : Lock::NEED_SET;
}

bool IsDefaultBattlePetWeapon(int weapon) {
    const auto row = Table::Reader().Arms.Find(weapon);
    return row && row.Grade() == DEFAULT_WEAPON_GRADE;
}

App::Enum::BATTLE_PET_ARMOR_PARTS_TYPE GetBattlePetArmorPartsType(int weapon) {
    for (const auto [idx, row] : Table::Reader().parts)
        if (row.ArmsID() == weapon) return static_cast<App::Enum::BATTLE_PET_ARMOR_PARTS_TYPE>(row.Parts());
    return App::Enum::BATTLE_PET_ARMOR_PARTS_TYPE::None;
}

}  // namespace WeaponUtil
