/*
 * Weighs one shop row against the player's stock of money and past purchases once, when built; an
 * empty row or index 0 keeps the defaults, so CanBuy() is false.
 */
#include "screens/weapons/upgrade/WeaponOffer.h"

#include "model/user/User.h"
#include "screens/common/BoxPurchase.h"

WeaponOffer::WeaponOffer(TBL::Data::CArmsShop row) : exists(row && row.Index() != 0) {
    if (!exists) return;
    money = static_cast<App::Enum::ASSET>(row.SellType());
    price = BoxPurchase::PriceOf(row);
    isSoldOut = BoxPurchase::IsSoldOut(row);
    isAffordable = Global::Data::User().Assets()[money]->CheckCost(price);
}
