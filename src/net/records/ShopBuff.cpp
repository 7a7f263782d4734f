/*
 * Gives buff strengths, treating game speed as a multiplier whose neutral value is 1.
 */
#include "net/records/ShopBuff.h"

namespace App::Net {

double ShopBuff::Get(Enum::SHOP_BUFF buff) const {
    const double value = GetOr(buff);
    return buff == Enum::SHOP_BUFF::TIME_SCALE_UP && value == 0 ? 1 : value;
}

}  // namespace App::Net
