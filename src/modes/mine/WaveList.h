#pragma once

#include <map>

#include "tables/rows/CMineLevelInfo.h"

namespace App::Net {
struct MineData;
}

namespace App::Game {

// What comes in a wave of the mine.
struct WaveInfo {
    TBL::Data::CMineLevelInfo info;
    bool isRandom = false;  // drawn for this run: the player reads of it when it comes
    bool isBonus = false;   // a stone, unless monsters are still about by then
};

// By number. The waves that a stored run has announced stay as they are; the others are drawn anew.
std::map<int, WaveInfo> DrawWaves(const Net::MineData& run);

TBL::Data::CMineLevelInfo DrawStone();

}  // namespace App::Game
