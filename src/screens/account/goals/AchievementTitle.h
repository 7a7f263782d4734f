#pragma once

#include <string>

#include "tables/rows/CAchievement.h"

// What an achievement is called in the player's language.
std::string AchievementTitle(TBL::Data::CAchievement achievement);
