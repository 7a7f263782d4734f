#pragma once

#include "practice/society/Guilds.h"

// The pot of a season, which pays once whoever has put something in, in whatever guilds.
namespace Practice::Pot {

inline constexpr ASSET CHALLENGE_ORE = ASSET::GUILD_CANDY3;

// What the player gets out of it: weapons, and diamonds when their challenge has won. It is theirs from now on.
RewardList Take(Player& player, GuildHall& hall, int season);

// Their record: the best ore of a season whose pot is settled. They hear of it as they open a pot, or with the account.
void RaiseRecord(Player& player);

// By mail, what they have not fetched in the seasons before that one.
void SendForgotten(Player& player, int before);

}  // namespace Practice::Pot
