#pragma once

#include <cstdint>
#include <string>

#include "core/json/Record.h"
#include "core/numbers/BigInteger.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// What a stage jump yielded.
struct JumpReward : Core::Record {
    std::string golds;
    int stage = 0;         // stages advanced
    StringMap<int> box;    // box id to count
    StringMap<int> candy;  // asset to amount
    HAS_FIELDS;
    HAS_HEIRS(JumpReward);

    BigInteger gainGolds() const;
};

// What the party earned while the player was away.
struct OffRewards : JumpReward {
    int64_t offTime = 0;
    int doubleCost = 0;  // diamonds asked for doubling it
    int stageNo = 0;     // the stage reached
    int doubleJump = 0;  // the stage that doubling would reach
    HAS_FIELDS;

    // Forgets the time, the boxes and the candy.
    void Clear();
};

}  // namespace App::Net
