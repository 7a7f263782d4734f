#include "model/rules/Purchases.h"

#include "model/rules/ArmBox.h"
#include "model/user/User.h"

namespace App::Data {

using Global::Data::User;

void Take(const Net::ShopBuyBox::Ack& ack) {
    if (ack.shopBox) User().ShopBoxMap().Set(ack.shopBox);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
    if (ack.asset) User().Assets().ApplyRemain({ack.asset});
}

void Take(const Net::HotDealBuy::Ack& ack) {
    User().AddWeaponInven(ack.weapon->Idx(), 1);
    User().HotDeal() = ack.hotDeal;
    User().Assets().ApplyRemain(ack.remain);
}

void Take(const Net::AchieveReward::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewards);
    User().Achievements().Add(ack.achieve->idx, ack.achieve);
}

}  // namespace App::Data
