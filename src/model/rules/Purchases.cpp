/*
 * Writes replies about purchases and claims into the global user's account. Reward lists go to the
 * arms box, while remaining amounts go to the assets, where SetCost overwrites a balance and
 * Calculator changes it by an amount. Optional parts of a reply are tested before use; parts used
 * without a test must be present.
 */
#include "model/rules/Purchases.h"

#include "model/rules/ArmBox.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CShop.h"

namespace App::Data {

using Enum::ASSET;
using Global::Data::User;

void Take(const Net::ShopBuyBox::Ack& ack) {
    if (ack.shopBox) User().ShopBoxMap().Set(ack.shopBox);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
    if (ack.asset) User().Assets().ApplyRemain({ack.asset});
}

void TakeFreeBox(int idx, const Net::OpenAdFreeBox::Ack& ack) {
    const auto opened = Make<Net::AdFreeBoxOpenNum>();
    opened->type = idx;
    opened->date = ack.nowDate;
    User().SetAdFreeBoxOpenNum(idx, opened);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Take(const Net::HotDealGet::Ack& ack) {
    // Thrown before the assignment, so the deal held until now stays in the account.
    if (!ack.hotDeal) throw GameError("The server has no hot deal");
    User().HotDeal() = ack.hotDeal;
}

void Take(const Net::HotDealBuy::Ack& ack) {
    User().AddWeaponInven(ack.weapon->Idx(), 1);
    // Unlike the plain request above, a reply without a further deal is accepted here and replaces
    // the old one.
    User().HotDeal() = ack.hotDeal;
    User().Assets().ApplyRemain(ack.remain);
}

void Take(const Net::AchieveReward::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewards);
    User().Achievements().Add(ack.achieve->idx, ack.achieve);
}

void Take(const Net::DailyQuestReward::Ack& ack) {
    User().SetDailyQuest(ack.dailyQuestList);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void TakePetSlot(int hero, const Net::PetSlotUnlock::Ack& ack) {
    User().Assets()[ASSET::DIAMOND]->SetCost(ack.diamond->value);
    // The diamonds are booked even if the hero is not found; only the slot count is skipped then.
    if (const auto owner = User().FindPC(hero)) owner->character->petSlotUnlockCount = ack.unlockCount;
}

void Take(const Net::ShopBuyGoods::Ack& ack) {
    constexpr int GOLD = 12, RETURN_TICKET = 18;  // of the column Type
    User().Shops().Add(ack.shop->Index(), ack.shop);
    const int type = Table::Reader().Shop[ack.shop->Index()].Type();
    // The gain holds the new total of tickets, so it replaces the balance.
    if (type == RETURN_TICKET && ack.gain) User().Assets()[ASSET::REBORN_TICKET]->SetCost(ack.gain->value);
    // The server has yet to hear of what was gathered since the last report.
    if (type == GOLD) User().Assets()[ASSET::GOLD]->Calculator(BigInteger(ack.shop->golds->cost));
    User().ResetShopBuff();
    User().Assets().ApplyRemain(ack.remain);
}

}  // namespace App::Data
