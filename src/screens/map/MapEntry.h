#pragma once

#include <string>
#include <vector>

#include "core/enums/STORY_MAP.h"
#include "engine/base/Event.h"
#include "tables/Tables.h"

// Setting off for a map, and the facts about the maps that its screens share.
namespace MapEntry {

// Asks the server. On success the run begins in its stage scene; a refusal runs `onRefused`. Without an answer the
// account comes anew, and tells where the party is.
void Send(int mapId, std::vector<int> party, bool isUseFood, Action onRefused = nullptr);

std::string Fuel();                           // what there is, of how much
bool CanPay(const TBL::Data::CMapData& row);  // its fuel
int ReturnsOn(int mapId);
int BestStageOn(int mapId);  // 0 for a planet that was never entered
std::string FramedName(const TBL::Data::CMapData& row);

}  // namespace MapEntry
