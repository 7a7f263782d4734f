#pragma once

#include "net/records/Shop.h"

// The lasting effects of the buff shop, its items 1 to 8. A product lifts all of them to one level.
namespace App::Lanterns {

inline constexpr int FIRST = 1, LAST = 8;

// The diamonds that were paid for the ten levels up to that one, and come back with the product.
int DiamondsBack(const Net::ShopMap& owned, int level);

}  // namespace App::Lanterns
