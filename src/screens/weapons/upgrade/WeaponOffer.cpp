#include "screens/weapons/upgrade/WeaponOffer.h"

#include "core/enums/WARE.h"
#include "model/user/User.h"

WeaponOffer::WeaponOffer(TBL::Data::CArmsShop row) : exists(row && row.Index() != 0) {
    if (!exists) return;
    const bool isAtFair = App::Enum::IsFair(row.ShopType());
    const App::Net::ShopBoxMap& purchases = Global::Data::User().ShopBoxMap();
    const auto bought = purchases.GetOr(row.Index());
    const int count = isAtFair ? purchases.GetEventBuyCount(row.Index()) : bought ? bought->BuyCount() : 0;

    money = static_cast<App::Enum::ASSET>(row.SellType());
    price = isAtFair ? purchases.GetBuyEventStorePrice(row.Index()) : purchases.GetBuyPrice(row.Index());
    isSoldOut = row.DayLimit() > 0 && count >= row.DayLimit();
    isAffordable = Global::Data::User().Assets()[money]->CheckCost(price);
}
