#pragma once

#include "net/records/RankingReward.h"

// Claims what the player's place in yesterday's cave ranking has brought, once, and shows it. None is no reward.
void ClaimDailyCaveReward(const Ref<App::Net::RankingReward>& reward);
