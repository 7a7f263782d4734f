#pragma once

#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// The lucky coins tossed for the current battle.
struct LuckyCoin : Core::Record {
    std::vector<int> coins;          // 1: won
    std::vector<int> passiveIdList;  // the effects won
    HAS_FIELDS;
};

}  // namespace App::Net
