/*
 * Joins dungeon rows to the level rows that share their DungeonLevelSetID, so two dungeons may
 * list the same stages.
 */
#include "tables/lookups/Dungeon.h"

namespace Table::Ganerate {

TBL::Data::CDungeonLevelData DungeonLevels::Find(int route, int stage) const {
    for (auto row : *this)
        if (row.Route() == route && row.Stage() == stage) return row;
    return {};
}

Dungeon::Dungeon(const TBL::DungeonData& dungeons, const TBL::DungeonLevelData& levels) {
    for (auto [id, dungeon] : dungeons) {
        DungeonLevels& stages = Levels.Set(dungeon.DungeonID(), {});
        for (auto [levelId, level] : levels)
            if (level.DungeonLevelSetID() == dungeon.DungeonLevelSetID()) stages.push_back(level);
        (*this)[dungeon.DungeonID()].push_back(dungeon);
    }
}

TBL::Data::CDungeonData Dungeon::Get(int dgIdx, int) const {
    const DungeonList* rows = Find(dgIdx);
    // The constructor makes a list only to put a row into it, so front() finds one; later rows of
    // the same DungeonID are passed over here.
    return rows ? rows->front() : TBL::Data::CDungeonData();
}

}  // namespace Table::Ganerate
