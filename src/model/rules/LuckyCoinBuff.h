#pragma once

#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "tables/rows/CCaveBuffInfo.h"

namespace App::Game {

// One lucky-coin buff that a cave run has applied.
struct LuckyCoinBuffData : Object {
    int pcIndex = 0;            // who got it; -1: the whole party
    int buffId = 0;             // a CaveBuffInfo row
    std::vector<int> buffIdxs;  // the SeqNo of each Buff row applied, to dispel them again
};

// The choices that one lucky-coin event of a cave offers.
struct LuckyCoinBuffHolder : Object {
    LuckyCoinBuffHolder(std::vector<TBL::Data::CCaveBuffInfo> buffList, std::vector<int> pcIdxList,
                        int luckyCoinSeedIndex)
        : buffList(std::move(buffList)), pcIdxList(std::move(pcIdxList)), luckyCoinSeedIndex(luckyCoinSeedIndex) {}

    std::vector<TBL::Data::CCaveBuffInfo> buffList;
    std::vector<int> pcIdxList;  // who would get each; -1: the whole party
    int luckyCoinSeedIndex;      // where the run's dice stand after the draw
};

}  // namespace App::Game
