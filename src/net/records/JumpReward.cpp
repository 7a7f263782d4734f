/*
 * Registers stage-jump and offline rewards, and reads gold as a big number.
 */
#include "net/records/JumpReward.h"

namespace App::Net {

FIELDS_OF(JumpReward, golds, stage, box, candy);
FIELDS_OF(OffRewards, offTime, doubleCost, stageNo, doubleJump);

BigInteger JumpReward::gainGolds() const {
    return golds.empty() ? BigInteger() : BigInteger(golds);
}

void OffRewards::Clear() {
    // Gold, stages and doubling fields keep their values.
    offTime = 0;
    box.Clear();
    candy.Clear();
}

}  // namespace App::Net
