#pragma once

#include <string>

#include "model/user/Zone.h"

// Medals, flags and their names; empty where the tables have none.
namespace Util {

std::string GetStageRankMedalIconName(int rank);
std::string GetCaveRankFrameIconName(int rank);
std::string GetMineRankMedalIconName(int rank);
std::string GetStrGuildGrade(int grade);

// An unknown country lies in the zone of the rest of the world. Without a code, these speak of the player.
std::string GetGlobalZoneName(const std::string& countryCode);
std::string GetGlobalZoneIcon();
std::string GetGlobalCountryName();
std::string GetGlobalCountryIcon();

}  // namespace Util
