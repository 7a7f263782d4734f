#pragma once

#include "net/operations/Shops.h"

namespace App::Data {

// An effect, gold or tickets of the buff shop. What the battle makes of a new speed is not the account's.
void Take(const Net::ShopBuyGoods::Ack& ack);

}  // namespace App::Data
