#pragma once

#include <string>

#include "core/enums/ASSET.h"
#include "core/enums/REWARD_TYPE.h"
#include "tables/Tables.h"

// The sprite names of assets and rewards; empty for a kind that has no such icon.
namespace Util {

std::string GetAssetTypeIconName(App::Enum::ASSET asset);  // as the wallet shows it
std::string GetAssetTypeCommonIconName(App::Enum::ASSET asset);

std::string GetRewardTypeIconName(App::Enum::REWARD_TYPE type, int weaponGrade = 0);
std::string GetRewardTypeCommonIconName(App::Enum::REWARD_TYPE type, int weaponGrade = 0);

// `index` is a weapon's grade, or the Shop row of a buff. `group` shows stones as a heap.
std::string GetRewardTypeShopIconName(App::Enum::REWARD_TYPE type, int index = 0, bool group = false);
std::string GetRewardTypeSmallShopIconName(App::Enum::REWARD_TYPE type, int index = 0, bool group = false);
// For the contents of a box, whose row names the buff when `index` does not.
std::string GetRewardTypeShopIconName(App::Enum::REWARD_TYPE type, const TBL::Data::CArmsBox& boxRow, int index,
                                      bool group = false);

}  // namespace Util
