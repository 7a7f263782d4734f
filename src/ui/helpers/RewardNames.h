#pragma once

#include <optional>
#include <string>

#include "core/enums/REWARD_TYPE.h"
#include "tables/Tables.h"

// What rewards and the contents of boxes are called. Empty for a kind without a name; an unknown id throws.
namespace Util {

// `index` is the weapon, unit, Shop row, costume or box, for the kinds that have one.
std::string GetRewardNameUIText(App::Enum::REWARD_TYPE type, int index = 0);
std::optional<std::string> GetEventCoinNameUIText(int assetId);
std::string GetWeaponGradeName(int grade);  // "Epic weapon"; a holy one is just "Holy"

// A name that its table may break into lines.
std::string OneLine(const std::string& name);

App::Enum::REWARD_TYPE GetRewardTypeByArmsBoxData(const TBL::Data::CArmsBox& boxRow);
std::string GetNameByArmsBoxData(const TBL::Data::CArmsBox& boxRow);
// How many come out of it, with those of the boxes that surely lie in it; 0 when that is left open.
int CountThingsInBox(int box);
std::string GetProbByArmsBoxData(const TBL::Data::CArmsBox& boxRow);  // per cent, without the sign

}  // namespace Util
