#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// What a product for real money brings: the column GoodsType of Billing.
NAMED_NUMBERS(GOODS_TYPE, DIAMONDS = 1, PARCEL = 2, PERIOD = 3, LANTERN_LEVELS = 4, OTHER_PERIOD = 6);
constexpr bool IsPeriod(int goods) {
    return goods == GOODS_TYPE::PERIOD || goods == GOODS_TYPE::OTHER_PERIOD;
}

}  // namespace App::Enum
