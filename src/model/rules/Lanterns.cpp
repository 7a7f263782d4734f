/*
 * Sums, for the lanterns that the player owns, the table prices of their levels among the ten up
 * to the product's.
 */
#include "model/rules/Lanterns.h"

#include "tables/Tables.h"
#include "tables/rows/CShop.h"

namespace App::Lanterns {
namespace {

constexpr int LEVELS = 10;

// Level n costs the first price plus n increases, up to the row's maximum. `to` itself is not
// counted, and a range that is empty or reversed costs 0.
int PaidFor(TBL::Data::CShop row, int from, int to) {
    int sum = 0;
    for (int level = from; level < to; ++level)
        sum += std::min(row.PriceInit() + level * row.PriceInc(), row.MaxPrice());
    return sum;
}

}  // namespace

int DiamondsBack(const Net::ShopMap& owned, int level) {
    int sum = 0;
    for (int id = FIRST; id <= LAST; ++id) {
        const Ref<Net::Shop> lantern = owned.GetOr(id);
        const auto row = Table::Reader().Shop.Find(id);
        if (lantern && row) sum += PaidFor(row, std::max(level - LEVELS, 0), std::min(lantern->Level(), level));
    }
    return sum;
}

}  // namespace App::Lanterns
