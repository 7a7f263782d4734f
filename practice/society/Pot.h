#pragma once

#include "practice/society/Guilds.h"

// The guild's pot, which pays whoever has put something in, once a season.
namespace Practice::Pot {

inline constexpr ASSET CHALLENGE_ORE = ASSET::GUILD_CANDY3;

// Somebody who has changed guilds has a share in several pots, but gets these once.
struct PotNotes {
    static constexpr const char* PAGE = "pot";
    int reached = 0;                    // the season for which they got what a guild has reached together
    int challenge = 0;                  // and for which their challenge was paid
    Ref<Account::OreChallenge> former;  // before the one in the account; its pot may still be to come
    int paid = 0;                       // the last season that was paid,
    StringMap<int> weapons;             // with so many weapons, by grade
    StringMap<int> early;               // those of a season that is still to be paid, since a clock was ahead
    FIELDS(reached, challenge, former, paid, weapons, early);
};

// What the member gets out of it: weapons, and diamonds when their challenge has won. It is theirs from now on.
RewardList Take(Player& player, GuildHall& hall, GuildMember& self, int season);

// By mail, what they have not fetched in seasons that are over.
void SendForgotten(Player& player, GuildHall& hall, GuildMember& self);

// When the clock was ahead: a season that is not over yet will be paid, less what it has brought already.
void SetBack(Player& player);

}  // namespace Practice::Pot
