#pragma once

#include <vector>

#include "core/enums/REWARD_TYPE.h"
#include "net/records/RewardList.h"

// What many rewards come to, ready to be shown. The lists given in are not changed.
namespace RewardTotals {

// One entry for all that is the same thing, in the order in which each first came.
App::Net::RewardList Sum(const App::Net::RewardList& rewards);

// Costumes, boxes, heroes, currencies and tickets, then weapons from the best grade down. Kinds without a place in that
// order are left out, and so are those named.
App::Net::RewardList InOrder(const App::Net::RewardList& rewards,
                             const std::vector<App::Enum::REWARD_TYPE>& leftOut = {});

}  // namespace RewardTotals
