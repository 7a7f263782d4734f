#pragma once

#include "tables/rows/CBilling.h"

namespace App::UI {

// One entry of a shop list that is paid with real money.
struct BillingItem {
    explicit BillingItem(TBL::Data::CBilling item) : type(item.GoodsType()), item(item) {}
    explicit BillingItem(int type) : type(type) {}

    int type;                  // of the goods
    TBL::Data::CBilling item;  // empty in an entry made from a type alone
};

}  // namespace App::UI
