#pragma once

#include "core/enums/DECK_SLOT.h"
#include "model/rules/GameStats.h"
#include "model/units/PC.h"
#include "net/records/GameStatsResult.h"

namespace App::Net {
struct Account;
struct Deck;
}  // namespace App::Net

namespace App::Game {

// The characters of an account as a special mode takes them along: with the weapons and stats of a saved deck.
//     const DeckParty party(Enum::DECK_SLOT::RAID);
//     for (const int idx : joins)
//         if (const auto data = party.Find<Data::Raid>(idx)) AddCharacter(data);
class DeckParty {
public:
    // The player's own. Their stats are worked out once.
    explicit DeckParty(Enum::DECK_SLOT slot);
    // The party of an opponent, whose stats came with the match.
    DeckParty(Ref<Net::Account> account, Enum::DECK_SLOT slot, Ref<GameStatsResult> stats);

    // None for a character that the account lacks, or who joined after this was made. `arguments` stand between record
    // and stats.
    template <class T, class... A>
    Ref<T> Find(int idx, A... arguments) const {
        const Ref<Net::Character> record = Record(idx);
        if (!record || !stats->chars.Contains(idx)) return nullptr;
        const GameStats::Gear gear = GameStats::GearIn(deck, *record);
        return Data::PC::Create<T>(record, arguments..., stats, gear.weapon, gear.holyWeapon);
    }

private:
    Ref<Net::Character> Record(int idx) const;

    Ref<Net::Account> account;
    Ref<Net::Deck> deck;  // none when it was never saved
    Ref<GameStatsResult> stats;
};

}  // namespace App::Game
