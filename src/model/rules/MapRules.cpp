/*
 * Reads a party's records out of the account and holds them against what a map's row asks for. A
 * map without a record counts as 0.
 */
#include "model/rules/MapRules.h"

#include "core/enums/STORY_MAP.h"
#include "net/records/Account.h"
#include "tables/rows/CMapData.h"

namespace App::Data::MapRules {

int ReturnsOn(const Net::Account& account, int mapId) {
    Ref<Net::Account::Reborn> returns = mapId == Enum::STORY_MAP ? account.reborn : nullptr;
    for (const auto& planet : account.maps)
        if (planet->mapID == mapId) returns = planet->reborn;
    return returns ? returns->count : 0;
}

int BestStageOn(const Net::Account& account, int mapId) {
    if (mapId == Enum::STORY_MAP) return account.maxLv;
    const auto planet = std::ranges::find(account.maps, mapId, &Net::Account::Map::mapID);
    return planet == account.maps.end() ? 0 : (*planet)->maxLv;
}

// The returns are counted on the map that the row names, which need not be the one to be opened. A
// party level below 1 passes as 1.
bool IsOpen(const Net::Account& account, const TBL::Data::CMapData& row) {
    return std::max(account.partyLv, 1) >= row.ReqPartyLv() &&
           ReturnsOn(account, row.ReqRebornMap()) >= row.ReqRebornCount();
}

int LastStage(int mapId) {
    return Table::ConstInt(mapId > Enum::STORY_MAP ? "PlanetStage_Max" : "Stage_Max");
}

}  // namespace App::Data::MapRules
