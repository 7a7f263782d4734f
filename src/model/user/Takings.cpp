#include "model/user/Takings.h"

#include "model/rules/ArmBox.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CChangeableBox.h"

namespace App::Data {

Net::RewardList TakeMail(int64_t gid, const Net::InBoxAccept::Ack& accepted) {
    User& user = Global::Data::User();
    for (const User::MailList* list : {&user.InboxList, &user.InboxNoticeList, &user.IngiftList})
        for (const Ref<Net::InBox>& mail : *list)
            if (mail->gid == gid) mail->state = Net::InBox::TAKEN;

    Net::RewardList rewards;
    for (const auto& mail : accepted.rewardList) rewards.insert(rewards.end(), mail->items.begin(), mail->items.end());
    Global::Box::Arms().ApplyRewardList(rewards);
    return rewards;
}

Net::RewardList TakeBoxes(int boxId, const Net::OpenBox::Ack& opened) {
    Global::Data::User().BoxInven().Add(boxId, opened.count);
    Global::Box::Arms().ApplyRewardList(opened.rewardList);
    return opened.rewardList;
}

void TakeChangedBoxes(int index, const Net::ChangeBox::Ack& changed) {
    User& user = Global::Data::User();
    user.BoxInven().Add(Table::Reader().ChangeableBox[index].BoxDefault(), changed.remainBoxCount);
    user.AddBoxInven(changed.changedBoxIndex, changed.changedBoxCount, 0);
    if (changed.asset) user.Assets()[changed.asset->idx]->SetCost(changed.asset->value);
}

}  // namespace App::Data
