#pragma once

#include "practice/account/Road.h"

// The ore that members of a guild find on the stages, for the season's pot.
namespace Practice::Ore {

// The track's rewards as the client is to see them: with the ore of the stages just ahead.
Road::StageRewardMap RewardsAlong(const Road::Track& track);

// Grants a stage's ore for its first clear in a run. Gives the member's new amount, or none where nothing was found.
Ref<Asset> Gather(Player& player, int stage);

}  // namespace Practice::Ore
