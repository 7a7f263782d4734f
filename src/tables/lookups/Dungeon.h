#pragma once

#include "tables/lookups/Lookups.h"
#include "tables/rows/CDungeonData.h"
#include "tables/rows/CDungeonLevelData.h"

namespace Table::Ganerate {

using DungeonList = std::vector<TBL::Data::CDungeonData>;

// The stages of one dungeon.
struct DungeonLevels : std::vector<TBL::Data::CDungeonLevelData> {
    // The empty row when there is no such stage.
    TBL::Data::CDungeonLevelData Find(int route, int stage) const;
};

// Dungeons and their stages by DungeonID.
class Dungeon : public Index<DungeonList> {
public:
    Dungeon(const TBL::DungeonData& dungeons, const TBL::DungeonLevelData& levels);

    // One row serves every level of a dungeon. The empty row for an unknown one.
    TBL::Data::CDungeonData Get(int dgIdx, int level) const;

    Index<DungeonLevels> Levels;
};

}  // namespace Table::Ganerate
