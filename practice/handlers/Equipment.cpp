// What heroes and battle pets hold, and which pets come along.
#include "net/operations/Characters.h"
#include "net/operations/Pets.h"
#include "practice/Handler.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/Cparts.h"

namespace Practice {
namespace {

// The pointer to member lets the same steps serve both the ordinary and the holy weapon. The unit
// type comes from the Helper table when the hero is a helper and from the Character table
// otherwise, and the weapon's type must equal it before anything is written.
void Hold(Player& player, int heroIdx, int Character::*hand, int weapon) {
    const Ref<Character> hero = player.Hero(heroIdx);
    const Ref<WeaponItem> item = player.Weapon(weapon);
    const int type =
        hero.As<Helper>() ? Table::Reader().Helper[heroIdx].UnitType() : Table::Reader().Character[heroIdx].UnitType();
    Require(Table::Reader().Arms[weapon].Type() == type);

    // The old mark is cleared before the new one is set, so taking up the weapon already held ends
    // with 1. In the other order it would end with 0.
    if (const auto before = player.account->weaponInven.GetOr((*hero).*hand)) before->_e = 0;
    (*hero).*hand = weapon;
    item->_e = 1;
}

// A bare part is numbered BARE_PARTS plus its slot, so subtraction gives the slot back. Other
// weapons are looked up in the parts table, and one without a row is refused.
int SlotOf(int weapon) {
    if (IsBarePart(weapon)) return weapon - BARE_PARTS;
    for (const auto [idx, row] : Table::Reader().parts)
        if (row.ArmsID() == weapon) return row.Parts();
    throw Refusal(INVALID);
}

Ref<Pet> OwnedPet(const Player& player, int64_t petId) {
    Require(player.account->pets.Contains(petId), NOT_OWNED);
    return player.account->pets[petId];
}

// Writes the flag of every pet, so an id that none of them has leaves the player without a leader.
void Lead(Player& player, int64_t petId) {
    for (const auto& [id, pet] : player.account->pets) pet->leader = id == petId;
}

}  // namespace

HANDLE(PcEquipWeapon) {
    Hold(player, req.idx, &Character::weapon, req.weapon);
}

HANDLE(PcEquipHolyWeapon) {
    Hold(player, req.characterIdx, &Character::equipHolyWeapon, req.holyWeaponIdx);
}

HANDLE(BattlePetEquipWeapon) {
    Account& account = *player.account;
    Require(account.battlepets.Contains(req.idx), NOT_OWNED);
    const int slot = SlotOf(req.weapon);
    const int bare = BARE_PARTS + slot;

    // A part is worn by one pet at a time.
    for (const auto& [idx, pet] : account.battlepets)
        if (pet->weapons.GetOr(slot) == req.weapon) pet->weapons.Add(slot, bare);
    BattleWeapons& worn = account.battlepets[req.idx]->weapons;
    // If this pet wore the weapon already, the loop above has put the bare part here. The weapon's
    // own mark is set again below, which also holds when it came from another pet.
    if (const auto before = account.weaponInven.GetOr(worn.GetOr(slot))) before->_e = 0;
    worn.Add(slot, req.weapon);
    if (req.weapon != bare) player.Weapon(req.weapon)->_e = 1;
}

HANDLE(PetEquip) {
    const Ref<Pet> pet = OwnedPet(player, req.petId);
    const Ref<Character> hero = player.Hero(pet->preferredDealer);
    const Ref<Pet> before = player.account->pets.GetOr(hero->equipPetId);
    if (before) before->equip = false;
    pet->equip = true;
    hero->equipPetId = req.petId;

    // The lead passes on only when the replaced pet had it. Equipping the same pet again changes
    // no leader.
    ack.leaderChanged = before && before->leader && before != pet;
    if (ack.leaderChanged) Lead(player, req.petId);
}

HANDLE(PetChangeLeader) {
    // Only a positive id has to be an owned and equipped pet. Zero or less goes straight to Lead,
    // which then clears the flag of every pet with another id.
    if (req.petId > 0) Require(OwnedPet(player, req.petId)->equip);
    Lead(player, req.petId);
}

}  // namespace Practice
