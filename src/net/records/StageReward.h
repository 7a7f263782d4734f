#pragma once

#include "core/json/Record.h"

namespace App::Net {

// The extras that one stage offers in the current cycle.
struct StageReward : Core::Record {
    int _m = 0;
    int _b = 0;
    HAS_FIELDS;

    int MimicCandy() const { return _m; }
    int BoxID() const { return _b; }
};

}  // namespace App::Net
