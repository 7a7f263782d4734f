#pragma once

#include <map>
#include <vector>

#include "tables/rows/CMineLevelData.h"

namespace App::Game {

// The monsters of one wave, which come in groups on its time line.
class WaveSpawns {
public:
    struct Monster {
        TBL::Data::CMineLevelData row;
        int number;      // in the wave, from 0
        int pos;         // the place of the line-up
        int seqNo, sum;  // which of how many there by now
    };

    WaveSpawns() = default;
    // Monsters that the time line has at the limit or later never come.
    WaveSpawns(int levelId, float timeLimit);

    // The wave's gold is shared by all rows of the level.
    float Share() const { return rowCount > 0 ? 1 / static_cast<float>(rowCount) : 0; }
    int Waiting() const { return static_cast<int>(rows.size() - next); }
    // The next group once its time has come, at the earliest one step after the one before.
    std::vector<Monster> Step(float seconds);

private:
    std::vector<TBL::Data::CMineLevelData> rows;
    size_t next = 0;
    size_t rowCount = 0;
    float countdown = 0;
    std::map<int, int> placed;
};

}  // namespace App::Game
