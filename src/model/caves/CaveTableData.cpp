/*
 * Sorts the rows of the cave tables into lists by key, once on construction, so that a key leads
 * straight to its rows.
 */
#include "model/caves/CaveTableData.h"

#include "tables/Tables.h"

namespace App::Data {

CaveTableData::CaveTableData() {
    const TBL::Reader& tables = Table::Reader();
    // Add drops a row whose key is negative, while a key of 0 gets a list of its own.
    for (const auto [idx, row] : tables.CaveBuffInfo) CaveBuffInfo.Add(row.Category(), row);
    for (const auto [idx, row] : tables.CaveTrack) CaveTrack.Add(row.GroupID(), row);
    // Both columns must be at least 1, so type 0, which Add would accept, gets no list here.
    for (const auto [idx, row] : tables.CaveEvent)
        if (row.IsRndEventList() >= 1 && row.EventType() >= 1) CaveEvent.Add(row.EventType(), row);
    for (const auto [idx, row] : tables.CavelLevelInfo) CaveLevelInfo.Add(row.GroupID(), row);
    for (const auto [idx, row] : tables.CavelLevelData) CaveLevelData.Add(row.LevelID(), row);
    for (const auto [idx, row] : tables.CaveShop) CaveShop.Add(row.ProductGroupID(), row);
    for (const auto [idx, row] : tables.CaveForked) CaveForked.Add(row.GroupID(), row);
}

}  // namespace App::Data
