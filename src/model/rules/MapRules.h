#pragma once

#include "tables/Tables.h"

namespace App::Net {
struct Account;
}

// Where a party may go, and how far. The map choice and the planned return offer by these rules, and the practice
// server admits by them.
namespace App::Data::MapRules {

// 0 for a planet that was never entered.
int ReturnsOn(const Net::Account& account, int mapId);
int BestStageOn(const Net::Account& account, int mapId);

// Whether party level and returns have opened the map. Its fuel is another matter.
bool IsOpen(const Net::Account& account, const TBL::Data::CMapData& row);

// The last stage has no next one: the party plays it until it returns.
int LastStage(int mapId);

}  // namespace App::Data::MapRules
