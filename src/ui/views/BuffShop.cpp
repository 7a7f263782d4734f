/*
 * Looks up the table row and the player's record by id on each call, so the view holds no copy
 * that could go stale.
 */
#include "ui/views/BuffShop.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "ui/views/Prices.h"

namespace App::UI {

TBL::Data::CShop BuffShop::Info() const {
    return Table::Reader().Shop[id];
}

Ref<Net::Shop> BuffShop::BuffShopItem() const {
    return Global::Data::User().Shops().GetOr(id);
}

int BuffShop::Level() const {
    return BuffShopItem() ? BuffShopItem()->Level() : 0;
}

double BuffShop::CoolTime() const {
    return BuffShopItem() ? BuffShopItem()->CoolTime() : 0;
}

float BuffShop::TTL() const {
    return BuffShopItem() ? BuffShopItem()->TTL() : 0;
}

int BuffShop::GetPrice(bool is_no_event) const {
    const TBL::Data::CShop row = Info();
    // A MaxLevel of 0 sets no limit. With a MaxLevel of 5, level 4 still has a price and level 5
    // gives -1.
    if (BuffShopItem() && row.MaxLevel() != 0 && Level() >= row.MaxLevel()) return -1;
    const int price = Prices::Ladder(row.PriceInit(), row.PriceInc(), row.MaxPrice(), Level());
    return is_no_event ? price : Prices::UnderEvent(Enum::SHOP_EVENT::GOODS, id, price);
}

}  // namespace App::UI
