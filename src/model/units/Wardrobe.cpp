#include "model/units/Wardrobe.h"

#include "model/rules/ArmBox.h"
#include "model/units/PC.h"
#include "model/user/User.h"

namespace App::Data {

using Global::Data::User;

void Take(const Net::CostumeBuy::Ack& ack) {
    User().CostumeMap().Set(ack.costume);
    User().Assets().ApplyRemain(ack.remain);
    User().ModifyStats();
}

void Take(const Net::IapEndProcess::Ack& ack) {
    if (ack.iap) User().IAPHistory().Add(ack.iap->ProuctId(), ack.iap);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Wear(int charIdx, int costume) {
    if (const Ref<PC> wearer = User().FindPC(charIdx)) wearer->SetCostume(costume);
    User().ModifyStats();
}

}  // namespace App::Data
