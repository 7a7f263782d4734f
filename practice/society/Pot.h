#pragma once

#include "practice/society/Guilds.h"

// The pot of a season, which pays once whoever has put something in, in whatever guilds.
namespace Practice::Pot {

inline constexpr ASSET CHALLENGE_ORE = ASSET::GUILD_CANDY3;

// What the player gets out of it: weapons, and diamonds when their challenge has won. It is theirs from now on.
RewardList Take(Player& player, GuildHall& hall, int season);

// By mail, what they have not fetched in seasons that are over.
void SendForgotten(Player& player);

}  // namespace Practice::Pot
