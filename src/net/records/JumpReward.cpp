#include "net/records/JumpReward.h"

namespace App::Net {

BigInteger JumpReward::gainGolds() const {
    return golds.empty() ? BigInteger() : BigInteger(golds);
}

void OffRewards::Clear() {
    offTime = 0;
    box.Clear();
    candy.Clear();
}

}  // namespace App::Net
