/*
 * Keeps purchase counters per shop item and derives the next price from them. Daily prices go
 * through BuyCount, which reads as 0 once the stored date is no longer today; event prices take
 * the raw count.
 */
#include "net/records/ShopBox.h"

#include "core/time/CUtils.h"
#include "tables/Tables.h"
#include "tables/rows/CArmsShop.h"

namespace App::Net {

FIELDS_OF(ShopBox, idx, count, date);

namespace {

int PriceAfter(TBL::Data::CArmsShop item, int purchases) {
    // With a PriceDelay of 3, two purchases give 0 raises, three give 1 and five give 3. The sum
    // is done in 64 bits so that it cannot overflow before the cap applies.
    const int64_t raises = std::max<int64_t>(0, int64_t{purchases} - item.PriceDelay() + 1);
    return static_cast<int>(std::min<int64_t>(item.MaxPrice(), item.Price() + raises * item.PriceInc()));
}

}  // namespace

int ShopBox::BuyCount() const {
    return Global::Utils().IsToday(date) ? count : 0;
}

void ShopBox::Set(const ShopBox& other) {
    count = other.count;
    date = other.date;
}

void ShopBoxMap::Set(const Ref<ShopBox>& box) {
    if (const Ref<ShopBox> held = GetOr(box->idx))
        held->Set(*box);
    else
        Add(box->idx, box);
}

int ShopBoxMap::GetBuyPrice(int idx) const {
    const auto item = Table::Reader().ArmsShop[idx];
    const Ref<ShopBox> box = GetOr(idx);
    return box ? PriceAfter(item, box->BuyCount()) : item.Price();
}

int ShopBoxMap::GetBuyEventStorePrice(int idx) const {
    const auto item = Table::Reader().ArmsShop[idx];
    const Ref<ShopBox> box = GetOr(idx);
    return box ? PriceAfter(item, box->count) : item.Price();
}

int ShopBoxMap::GetEventBuyCount(int idx) const {
    const Ref<ShopBox> box = GetOr(idx);
    return box ? box->count : 0;
}

}  // namespace App::Net
