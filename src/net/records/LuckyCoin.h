#pragma once

#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// The lucky coins tossed for the current battle.
struct LuckyCoin : Core::Record {
    std::vector<int> coins;          // a LuckyCoinState each
    std::vector<int> passiveIdList;  // the boosts chosen, rows of Passive
    HAS_FIELDS;
};

}  // namespace App::Net
