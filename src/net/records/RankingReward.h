#pragma once

#include <string>

#include "core/json/Record.h"

namespace App::Net {

// The daily rank reward of mine defence or the cave.
struct RankingReward : Core::Record {
    std::string rankingDate;  // the day that was ranked
    int isReward = 0;         // 1 once taken
    int rewardBoxId = 0;
    int count = 0;
    HAS_FIELDS;

    // Not yet taken, and earned yesterday.
    bool IsDue() const;
};

}  // namespace App::Net
