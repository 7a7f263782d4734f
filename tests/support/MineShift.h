#pragma once

#include "modes/mine/MineDefence.h"

// The mine with its inside open to tests.
struct MineShift : App::Game::MineDefence {
    using MineDefence::adCapsuleList, MineDefence::battleTimer, MineDefence::battleUnitList, MineDefence::bGold;
    using MineDefence::bonusTarget, MineDefence::changeCharacterWaveNum, MineDefence::ClearEarly;
    using MineDefence::CapsuleGold, MineDefence::MonsterGold, MineDefence::TouchGold, MineDefence::Works;
    using MineDefence::gainGoldBonus, MineDefence::goldBonus, MineDefence::isBonusMode, MineDefence::leftOver;
    using MineDefence::life, MineDefence::PlayAutoLevelUp, MineDefence::remainGoldCount;
    using MineDefence::remainMonsterCount, MineDefence::waveDataList, MineDefence::waveEnd, MineDefence::waveNum;
};
