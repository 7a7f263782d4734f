#pragma once

#include "net/operations/Pets.h"
#include "net/operations/Progress.h"
#include "net/operations/Shops.h"

// What the replies to purchases and claims change in the account, the same for every screen that asks.
namespace App::Data {

void Take(const Net::ShopBuyBox::Ack& ack);
// An effect, gold or tickets. What the battle makes of a new speed is not the account's.
void Take(const Net::ShopBuyGoods::Ack& ack);
// A box of ADShop that a film has opened.
void TakeFreeBox(int idx, const Net::OpenAdFreeBox::Ack& ack);
void Take(const Net::HotDealGet::Ack& ack);
void Take(const Net::HotDealBuy::Ack& ack);
void Take(const Net::AchieveReward::Ack& ack);
void Take(const Net::DailyQuestReward::Ack& ack);
// Room for one more pet of this hero.
void TakePetSlot(int hero, const Net::PetSlotUnlock::Ack& ack);

}  // namespace App::Data
