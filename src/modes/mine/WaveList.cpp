/*
 * Settles which level each wave of a mine run gets. DrawWaves walks the Mine table once and takes
 * a wave from the stored run, from a fixed level or by lot from a level group. Bonus rows serve
 * for stones alone, as DrawMonsters passes them over.
 */
#include "modes/mine/WaveList.h"

#include "battle/managers/IntRandom.h"
#include "engine/base/Dice.h"
#include "net/records/Mine.h"
#include "tables/Tables.h"
#include "tables/rows/CMine.h"

namespace App::Game {
namespace {

using TBL::Data::CMineLevelInfo;

// The empty row when no level fits.
template <class Test>
CMineLevelInfo DrawLevel(Test fits) {
    std::vector<CMineLevelInfo> levels;
    for (const auto [idx, row] : Table::Reader().MineLevelInfo)
        if (fits(row)) levels.push_back(row);
    return levels.empty() ? CMineLevelInfo() : levels[Dice::Game().Below(0, static_cast<int>(levels.size()))];
}

CMineLevelInfo DrawMonsters(int group) {
    return DrawLevel([group](CMineLevelInfo row) { return row.LevelGroupID() == group && row.IsBonusLevel() == 0; });
}

}  // namespace

CMineLevelInfo DrawStone() {
    return DrawLevel([](CMineLevelInfo row) { return row.IsBonusLevel() != 0; });
}

std::map<int, WaveInfo> DrawWaves(const Net::MineData& run) {
    Manager::IntRandom rolls(1, 10000, 1);
    // With idx 5 and three stored waves, 5 to 7 come from the run and 8 does not. The list is read
    // in step with the table, so the table must yield those numbers in order and without gaps.
    const int announced = run.idx + static_cast<int>(run.mapList.size());
    auto next = run.mapList.begin();

    std::map<int, WaveInfo> waves;
    for (const auto [number, row] : Table::Reader().Mine) {
        WaveInfo wave;
        if (number >= run.idx && number < announced) {
            const Net::MineWave& stored = **next++;
            wave = {stored.isBonus ? DrawStone() : Table::Reader().MineLevelInfo.Find(stored.idx), stored.isRandom,
                    stored.isBonus};
        } else if (row.IsRandomLevel() == 0) {
            wave.info = Table::Reader().MineLevelInfo.Find(row.LevelID());
        } else {
            // A bonus wave still gets monsters here, for the case that no stone can come.
            wave = {DrawMonsters(row.LevelID()), true, row.BonusWaveRate() >= rolls.Next()};
        }
        if (wave.info) waves[number] = wave;
    }
    return waves;
}

}  // namespace App::Game
