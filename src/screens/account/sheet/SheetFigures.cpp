/*
 * Adds the shop's share to a stat of the player, and gives the sum as a number or as text.
 */
#include "screens/account/sheet/SheetFigures.h"

#include <cmath>

#include "model/user/User.h"
#include "ui/views/Data.h"

namespace SheetFigures {

using Global::Data::User;

float Bonus(STATS stat, SHOP_BUFF item) {
    const float own = User().GetPlayerReadStats()[stat];
    const bool countsWhole = stat == STATS::LEVEL_UP;  // half a level more is none
    // Only the player's own part is floored, before the shop's is added: 2.5 and 1 give 3.
    return (countsWhole ? std::floor(own) : own) + static_cast<float>(User().ShopBuff().Get(item));
}

std::string BonusText(STATS stat, SHOP_BUFF item) {
    return Global::UI::Data().GetStatsString(App::Enum::STAT_TARGET::GROUP, stat, App::UI::STATS_UNIT_TYPE::WEAPON,
                                             BigInteger(Bonus(stat, item)));
}

}  // namespace SheetFigures
