/*
 * Turns a level's rows into timed groups of monsters. The constructor sorts them by time, and Step
 * counts down to the next time and hands over all rows that share it.
 */
#include "modes/mine/WaveSpawns.h"

#include "tables/Tables.h"
#include "tables/rows/CSpwan.h"

namespace App::Game {

using TBL::Data::CMineLevelData;

WaveSpawns::WaveSpawns(int levelId, float timeLimit) {
    if (const auto* level = Table::GenData().MineLevel.Find(levelId)) rows = *level;
    // Counted before late rows go: with 10 rows and 2 past the limit, the other 8 still get a
    // tenth each.
    rowCount = rows.size();
    std::erase_if(rows, [timeLimit](CMineLevelData row) { return row.Timeline() >= timeLimit; });
    std::ranges::sort(rows, {}, [](CMineLevelData row) { return std::pair(row.Timeline(), row.Idx()); });
    if (!rows.empty()) countdown = rows[0].Timeline();
}

std::vector<WaveSpawns::Monster> WaveSpawns::Step(float seconds) {
    if (next == rows.size() || (countdown -= seconds) >= 0) return {};
    std::vector<Monster> group;
    const float time = rows[next].Timeline();
    for (; next < rows.size() && rows[next].Timeline() == time; ++next) {
        const auto place = Table::Reader().Spwan.Find(rows[next].PosID());
        const int pos = place ? place.Pos() : 0;
        const int seqNo = placed[pos]++;
        group.push_back({rows[next], static_cast<int>(next), pos, seqNo, seqNo + 1});
    }
    // Times 0, 5 and 8 give waits of 0, 5 and 3.
    if (next < rows.size()) countdown = rows[next].Timeline() - time;
    return group;
}

}  // namespace App::Game
