#pragma once

#include "tables/rows/CStageData_1.h"

// One stage of any map. The four stage tables have the same columns; a mapper without a row reads 0 in all of them.
class MapStageDataMapper {
public:
    MapStageDataMapper() = default;
    MapStageDataMapper(int mapID, TBL::Data::CStageData_1 row) : mapID(mapID), row(row) {}

    explicit operator bool() const { return static_cast<bool>(row); }

    int MapID() const { return row ? row.MapID() : 0; }  // of the background
    int LevelID() const { return row ? row.LevelID() : 0; }
    int LevelPlus() const { return row ? row.LevelPlus() : 0; }

    // What the stage takes from the party.
    float DecCRIT() const { return row ? row.DecCRIT() : 0; }
    float DecCPOW() const { return row ? row.DecCPOW() : 0; }
    float DecATTDELAY() const { return row ? row.DecATTDELAY() : 0; }
    float DecMOVSPD() const { return row ? row.DecMOVSPD() : 0; }
    float GRASSRatePenalty() const { return row ? row.GRASSRatePenalty() : 0; }
    int GRASSPenalty() const { return row ? row.GRASSPenalty() : 0; }
    float SOULRatePenalty() const { return row ? row.SOULRatePenalty() : 0; }
    int SOULPenalty() const { return row ? row.SOULPenalty() : 0; }
    int MANAPenalty() const { return row ? row.MANAPenalty() : 0; }

    int mapID = 0;  // the map whose table the row comes from

private:
    TBL::Data::CStageData_1 row;
};
