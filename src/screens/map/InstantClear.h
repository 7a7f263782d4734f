#pragma once

#include "core/numbers/BigInteger.h"
#include "net/records/RewardList.h"

// What quick trips to the last map bring, as far as one can tell beforehand.
namespace InstantClear {

inline constexpr int MAP = 4;

// The stage that a trip gets to: a part of the way to the best one.
int Reach();
int BestStageNeeded();
// The karma of a return from that stage; 0 where none is possible yet.
BigInteger RebornReward(int mapID, int stage, bool isDoubleReward);
// The boxes on the way to a stage.
int GetBox(int stageNo, int mapID);
// What came out of them, as the result shows it.
App::Net::RewardList Listed(const App::Net::RewardList& rewards);

}  // namespace InstantClear
