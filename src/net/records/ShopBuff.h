#pragma once

#include "core/enums/SHOP_BUFF.h"
#include "engine/base/OrderedMap.h"

namespace App::Net {

// The strength of each active shop buff.
struct ShopBuff : OrderedMap<Enum::SHOP_BUFF, double> {
    // 0 for an absent buff, but the game speed is 1 when absent or 0.
    double Get(Enum::SHOP_BUFF buff) const;
    // Reads only, so that no one can miss the rule of `Get`; write with `Set`.
    double operator[](Enum::SHOP_BUFF buff) const { return Get(buff); }
};

}  // namespace App::Net
