#pragma once

#include <vector>

#include "core/enums/STORY_MAP.h"
#include "modes/maps/MapStageDataMapper.h"
#include "tables/rows/CMapData.h"

class Label;

// Rows, prices and unlock rules of the story map (1) and the planets (2 to 4).
namespace PlanetUtil {

using App::Enum::STORY_MAP;

// Both throw for an absent row. A map that has no stage table gives a mapper that tests false.
TBL::Data::CMapData GetMapData(int mapID);
MapStageDataMapper GetStageData(int mapID, int stageNo);

// The capsule-kingdom stage that must be passed for the planet menu; 0 when no planet asks for one.
int RequiredClearCapsuleKingdomStage();
int CurrentCapsuleKingdomStage();
bool IsContentsUnlocked();

// Diamonds for `count` more map tickets today.
int CalculatePurchasingFuelCost(int count);
// "3/5", and the time until the next ticket while one is missing.
void SetFuelToLabel(Label& countLabel, Label& chargeLabel);

std::vector<int> GetBanDealerIDs(int planetIndex);
bool IsBanDealerID(int planetIndex, int dealerID);

}  // namespace PlanetUtil
