#pragma once

#include "engine/base/Event.h"
#include "tables/rows/CBilling.h"

// What stands between a player and a purchase with real money.
namespace Util {

// Whether the product is on sale now, by its window and its purchase limit.
bool CheckSalePeriod(const TBL::Data::CBilling& product);

// Runs `buy` at once, or once the player has confirmed the product's warning.
void WarnBeforePurchase(int productId, Action buy);

}  // namespace Util
