#pragma once

#include <cstdint>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// How often one item of the weapon shop was bought.
struct ShopBox : Core::Record {
    int idx = 0;       // an ArmsShop row
    int count = 0;     // purchases on the day of `date`
    int64_t date = 0;  // server second of the last purchase
    HAS_FIELDS;

    // Purchases made today.
    int BuyCount() const;
    void Set(const ShopBox& other);
};

// The purchase counters of the weapon shop, which make its prices rise.
struct ShopBoxMap : StringMap<Ref<ShopBox>> {
    void Set(const Ref<ShopBox>& box);
    // The price of the next purchase, after those of today.
    int GetBuyPrice(int idx) const;
    // The same for the event store, whose purchases count over the whole event.
    int GetBuyEventStorePrice(int idx) const;
    int GetEventBuyCount(int idx) const;
};

// Unopened boxes: box id to count.
using BoxMap = StringMap<int>;

}  // namespace App::Net
