#pragma once

#include "net/records/SoloMission.h"

namespace App::Data {

// A party's finds, summed up and in the order of the mission's possible rewards. Weapons count by their grade, which
// stands in the entry's value.
Net::RewardList SumOfFinds(const Net::SoloMission& mission, const Net::RewardList& finds);
// The finds of the first so many chances.
Net::RewardList FindsAfter(const Net::SoloMission& mission, int chances);

}  // namespace App::Data
