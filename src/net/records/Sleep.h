#pragma once

#include <cstdint>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// The state of the sleep mode.
struct Sleep : Core::Record {
    struct Reward : Core::Record {
        int b = 0;  // the box granted for passing the stage, 0 for none
        int c = 0;
        HAS_FIELDS;
    };

    // By stage number.
    using Rewards = StringMap<Ref<Reward>>;

    int state = 0;  // 1 while asleep
    int64_t begin = 0;
    int mapID = 0;
    int useTime = 0;  // minutes slept today
    HAS_FIELDS;

    void Set(const Sleep& other);
};

}  // namespace App::Net
