#pragma once

#include "core/enums/ShopItemType.h"
#include "engine/base/Event.h"
#include "tables/rows/CBilling.h"

// What every screen asks before it sells something for real money.
namespace EventUtil {

// Runs `action`, the purchase, once the player has confirmed what there is to warn of; at once when that is nothing.
// With a `state` other than 0 it first shows the product in detail, and goes on when the player buys there.
void ShowOfferPopup(const Action& action, int price, int productId, int state, App::Enum::ShopItemType shopItemType);

// The first product that is on sale for accounts in the present state alone; the empty row when there is none.
TBL::Data::CBilling GetSpecialPackageItem();

}  // namespace EventUtil
