/*
 * Dresses a battle pet in part weapons. Each change writes the weapon into its part of the record,
 * works out again which full set the parts complete, and sends a batched report to the server.
 * SetWeapon and AllUnSet then tell the user's listeners, while UnSetWeapon leaves that to its
 * caller.
 */
#include "model/units/BattlePet.h"

#include "model/rules/WeaponUtil.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Characters.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/Cparts.h"

namespace App::Data {
namespace {

using WeaponUtil::BareWeapon;
using WeaponUtil::maxNumInSet;

// The part of a pet that a weapon is for, by the last row that names it; 0 when none does.
int PartOf(int weapon) {
    int part = 0;
    for (const auto [idx, row] : Table::Reader().parts)
        if (row.ArmsID() == weapon) part = row.Parts();
    return part;
}

void Report(int pet, int weapon) {
    Ask<Net::BattlePetEquipWeapon>(Make<Net::BattlePetEquipWeapon::Req>(pet, weapon), nullptr, Net::TakeBack,
                                   {.batched = true});
}

}  // namespace

BattlePet::BattlePet(const Ref<Net::BattlePet>& record)
    : Unit(record, Enum::UNIT_GENERIC::BATTLE_PET_UNIT, Enum::UNIT_GROUP::BATTLE_PET), battlePet(record) {
    const auto row = Table::Reader().Character.Find(Idx());
    Describe(row, "pc");
    Type = row.UnitType();
    // Grade and level are set to 1 whatever the record held.
    record->grade.SetValue(1);
    record->level.SetValue(1);
    FindFullSet();
}

void BattlePet::SetWeapon(int idx) {
    User& user = Global::Data::User();
    const bool bare = WeaponUtil::IsBareWeapon(idx);
    // A bare weapon counts as owned, since it need not be in the inventory.
    CheckWeapon(idx, bare || user.WeaponInven().Contains(idx));

    Weapon().Add(PartOf(idx), idx);
    if (!bare) user.WeaponInven()[idx]->SetEquip(true);
    // The set is found before OnWeaponSwap, so that listeners meet a fullWeaponSetIdx that matches
    // the weapons.
    FindFullSet();
    Report(Idx(), idx);
    user.OnWeaponSwap(Idx(), idx);
}

void BattlePet::UnSetWeapon(int idx, int weapon) {
    const int part = PartOf(weapon);
    // Parts from 1 to maxNumInSet fall back to their own bare weapon; for another part the server
    // is told 0.
    const int bare = part >= 1 && part <= maxNumInSet ? BareWeapon(part) : 0;
    Weapon().Add(part, bare);
    FindFullSet();
    Report(idx, bare);
}

void BattlePet::AllUnSet() {
    for (int part = 1; part <= maxNumInSet; ++part) {
        Weapon().Add(part, BareWeapon(part));
        // Found anew for each part, because the listeners are called within the loop.
        FindFullSet();
        Report(Idx(), BareWeapon(part));
        Global::Data::User().OnWeaponSwap(Idx(), BareWeapon(part));
    }
}

void BattlePet::ModifyStats() {
    Global::Data::User().ModifyStats();
}

void BattlePet::FindFullSet() {
    fullWeaponSetIdx = WeaponUtil::GetFullWeaponSetIdBattlePetWeapons(Weapon());
}

}  // namespace App::Data
