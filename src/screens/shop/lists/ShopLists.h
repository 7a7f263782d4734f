#pragma once

#include <vector>

#include "screens/shop/cards/ShopOffer.h"
#include "tables/rows/CADShop.h"

// The offers on each page of the shop in their order, worked out anew on each call.
namespace ShopLists {

using Offers = std::vector<Ref<ShopOffer>>;

Offers CharShopList();  // the hot deal, and the ways into the back rooms
Offers CashShopList();
Offers PackageShopList();
Offers PvPShopList();
Offers RaidShopList();
std::vector<TBL::Data::CADShop> AdsShopList();

}  // namespace ShopLists
