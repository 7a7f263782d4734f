/*
 * Gathers the account, the deck of one slot and the stats that Find puts together for each
 * character.
 */
#include "modes/common/DeckParty.h"

#include "model/user/User.h"
#include "net/records/Deck.h"

namespace App::Game {

DeckParty::DeckParty(Enum::DECK_SLOT slot)
    : DeckParty(Global::Data::User().data, slot, Global::Data::User().GetGameStats(static_cast<int>(slot))) {}

// The deck is read through this->account because the parameter has been moved from by then;
// account must stay declared before deck.
DeckParty::DeckParty(Ref<Net::Account> account, Enum::DECK_SLOT slot, Ref<GameStatsResult> stats)
    : account(std::move(account)), deck(this->account->decks.GetOr(static_cast<int>(slot))), stats(std::move(stats)) {}

Ref<Net::Character> DeckParty::Record(int idx) const {
    return account->characters.GetOr(idx);
}

}  // namespace App::Game
