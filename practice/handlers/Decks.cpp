/*
 * Saves a deck in its slot once the heroes, pets and weapons in it are found in the account; a
 * refused deck leaves the old one in place.
 */
#include "core/enums/DECK_SLOT.h"
#include "net/operations/Weapons.h"
#include "practice/Handler.h"

namespace Practice {
namespace {

// Sixteen characters of at most four bytes each in UTF-8 make 64.
constexpr size_t LONGEST_DECK_NAME = 16 * 4;  // in bytes

// Neither 0, an empty place, nor a bare part is an item of the inventory, so they are not looked
// for there.
void CheckOwned(const Account& account, int weapon) {
    Require(weapon == 0 || IsBarePart(weapon) || account.weaponInven.Contains(weapon), NOT_OWNED);
}

}  // namespace

// A deck of the player's own is filled only after the one before it; a name may come first.
HANDLE(DeckSave) {
    const Account& account = *player.account;
    const auto slot = static_cast<DECK_SLOT>(req.idx);
    Require(IsDefined(slot) && req.name.size() <= LONGEST_DECK_NAME);
    if (slot == DECK_SLOT::SECOND || slot == DECK_SLOT::THIRD) {
        // The deck before is found at idx - 1, so these slots must be numbered without a gap.
        const Ref<Deck> before = account.decks.GetOr(req.idx - 1);
        Require(req.items.IsEmpty() || (before && !before->items.IsEmpty()));
    }
    for (const auto& [hero, worn] : req.items) {
        Require(worn && (account.characters.Contains(hero) || account.helpers.Contains(hero)), NOT_OWNED);
        CheckOwned(account, worn->weaponIdx);
        CheckOwned(account, worn->holyWeaponIdx);
    }
    for (const auto& [pet, worn] : req.battlePets) {
        Require(worn && account.battlepets.Contains(pet), NOT_OWNED);
        for (const auto& [part, weapon] : worn->weapons) CheckOwned(account, weapon);
    }

    player.account->decks.Add(req.idx, req.ToDeck());
}

}  // namespace Practice
