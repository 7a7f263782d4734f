#pragma once

#include "net/records/SoloMission.h"

namespace App::Data {

// What a party has found after so many chances, summed up and in the order of the mission's possible rewards. Weapons
// count by their grade, which stands in the entry's value.
Net::RewardList FindsAfter(const Net::SoloMission& mission, int chances);

}  // namespace App::Data
