#pragma once

#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// The player's standing in PvP.
struct PvP : Core::Record {
    int league = 0;
    std::vector<int> team;
    int points = 0;
    int win = 0;
    int lose = 0;
    int tie = 0;
    HAS_FIELDS;

    void Set(const PvP& other);
};

}  // namespace App::Net
