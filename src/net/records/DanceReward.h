#pragma once

#include <string>

#include "core/json/Record.h"

namespace App::Net {

// The daily count of the helper's dance rewards.
struct DanceReward : Core::Record {
    std::string _d;  // year-month-day
    int _c = 0;
    HAS_FIELDS;

    // Rewards given today.
    int Count() const;
    void Set(const DanceReward& other);
    void Inc(int n) { _c += n; }
};

}  // namespace App::Net
