#pragma once

#include "practice/society/Guilds.h"

// The guild's pot, which pays whoever has put something in, once a season.
namespace Practice::Pot {

inline constexpr ASSET CHALLENGE_ORE = ASSET::GUILD_CANDY3;

// What the member gets out of it: weapons, and diamonds when their challenge has won. It is theirs from now on.
RewardList Take(Player& player, GuildHall& hall, GuildMember& self, int season);

// By mail, what they have not fetched in seasons that are over.
void SendForgotten(Player& player, GuildHall& hall, GuildMember& self);

}  // namespace Practice::Pot
