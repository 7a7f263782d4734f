#pragma once

#include "net/operations/Progress.h"
#include "net/operations/Shops.h"

// What the replies to purchases and claims change in the account, the same for every screen that asks.
namespace App::Data {

void Take(const Net::ShopBuyBox::Ack& ack);
void Take(const Net::HotDealBuy::Ack& ack);
void Take(const Net::AchieveReward::Ack& ack);

}  // namespace App::Data
