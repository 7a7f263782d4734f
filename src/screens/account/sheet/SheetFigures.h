#pragma once

#include <string>

#include "core/enums/SHOP_BUFF.h"
#include "core/enums/STATS.h"

// The bonuses of the whole account, as the sheet writes them.
namespace SheetFigures {

using App::Enum::SHOP_BUFF;
using App::Enum::STATS;

// With what the shop's item of that kind adds.
float Bonus(STATS stat, SHOP_BUFF item = {});
std::string BonusText(STATS stat, SHOP_BUFF item = {});

}  // namespace SheetFigures
