#pragma once

#include <cstdint>
#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// One capsule.
struct KingdomReward : Core::Record {
    int weaponIdx = 0;
    bool main = false;  // holds a main prize
    HAS_FIELDS;
};

// The player's place in the capsule kingdom's tower.
struct Kingdom : Core::Record {
    int idx = 0;  // the floor
    std::vector<int> joins;
    std::vector<Ref<KingdomReward>> rewards;
    int64_t endTime = 0;  // of the season
    HAS_FIELDS;
};

}  // namespace App::Net
