#pragma once

#include "core/numbers/BigInteger.h"

namespace App::Game {

// The HP of all monsters of a stage; 0 for one that the table lacks.
const BigInteger& GetStageHp(int stageNo);

// Estimates how far the party's strength carries it while the player is away.
class StageReach {
public:
    // `levelDown`: by how many levels the monsters are weakened. After an error it answers as the last time.
    int MaxEnableLv(int levelDown);

private:
    int FirstStageTooStrong();

    BigInteger prevTotalHp, prevNowHp;  // the party's HP at the last search, and what was compared then
    int prevMaxLv = 1;
    int backupMaxLv = 0;
};

}  // namespace App::Game
