/*
 * Holds the rules for weapons: whom one is made for, whether it can still transcend, the first
 * loadout for duels, and what a level-up changes. The first two only read the tables. The other
 * two write to the account, MakeDuelDeck to the one it is given and Take to the current player's.
 */
#include "model/rules/Weapons.h"

#include "core/enums/DECK_SLOT.h"
#include "core/enums/HELPER.h"
#include "model/user/User.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"

namespace App::Data {

using Enum::ASSET;
using Global::Data::User;

int OwnerOf(const TBL::Data::CArms& weapon) {
    const bool isHelpers = weapon.Type() == Enum::HELPER::UNIT_TYPE;
    return (isHelpers ? Table::GenData().HelperType : Table::GenData().CharType).GetOr(weapon.Type());
}

bool CanTranscend(const Net::WeaponItem& weapon) {
    const auto row = Table::Reader().Arms.Find(weapon.Idx());
    // Two different grades are at work: the row's grade picks the transcendence entry, while the
    // item's own grade counts the steps taken. With a Transcendence_Max of 5, an item at 4 passes
    // and one at 5 does not.
    const auto steps = row ? Table::Reader().ArmsTranscendence.Find(row.Grade()) : TBL::Data::CArmsTranscendence();
    return steps && weapon.Grade() < Table::ConstInt("Transcendence_Max");
}

void MakeDuelDeck(Net::Account& account) {
    constexpr int DUELS = static_cast<int>(Enum::DECK_SLOT::PVP);
    // A loadout that exists is left alone, so calling this again changes nothing. `account.pvp`
    // must be set.
    if (account.pvp->team.empty() || account.decks.Contains(DUELS)) return;
    const auto deck = Make<Net::Deck>();
    for (const int idx : account.pvp->team) {
        const Ref<Net::Character> hero = account.characters.GetOr(idx);
        // A team may name a hero that the account lacks; the loadout then simply has fewer
        // entries.
        if (!hero) continue;
        const auto gear = Make<Net::Deck::EquipInfo>();
        gear->weaponIdx = hero->weapon;
        gear->holyWeaponIdx = hero->equipHolyWeapon;
        deck->items.Add(idx, gear);
    }
    for (const auto& [id, pet] : account.battlepets) {
        if (pet->weapons.IsEmpty()) continue;
        const auto gear = Make<Net::Deck::EquipBattlePetInfo>();
        gear->weapons = pet->weapons;
        deck->battlePets.Add(pet->idx, gear);
    }
    account.decks.Add(DUELS, deck);
}

void Take(const Net::WeaponLevelUp::Ack& ack) {
    // The weapon must already be in the inventory. The reply holds totals, not differences, so
    // they are set and not added.
    const Ref<Net::WeaponItem>& weapon = User().WeaponInven()[ack.weapon->Idx()];
    weapon->SetLevel(ack.weapon->Level());
    weapon->SetCount(ack.weapon->Count());
    User().Assets()[ack.stone->idx]->SetCost(ack.stone->value);
    if (ack.remainKaramPiece) User().Assets()[ASSET::KARMA_PIECE]->SetCost(ack.remainKaramPiece->value);
}

}  // namespace App::Data
