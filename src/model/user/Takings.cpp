/*
 * Writes the replies about mails and boxes into the account. Both mail functions end in one list
 * of all items, applied in a single call and then handed to the caller.
 */
#include "model/user/Takings.h"

#include "engine/base/Numbers.h"
#include "model/rules/ArmBox.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CChangeableBox.h"

namespace App::Data {

namespace {

// Goes through all three lists without stopping at a match, so every entry with this gid is
// marked; an unknown gid changes nothing.
void MarkTaken(int64_t gid) {
    const User& user = Global::Data::User();
    for (const User::MailList* list : {&user.InboxList, &user.InboxNoticeList, &user.IngiftList})
        for (const Ref<Net::InBox>& mail : *list)
            if (mail->gid == gid) mail->state = Net::InBox::TAKEN;
}

}  // namespace

Net::RewardList TakeMail(int64_t gid, const Net::InBoxAccept::Ack& accepted) {
    MarkTaken(gid);
    return TakeMails(accepted);
}

Net::RewardList TakeMails(const Net::InBoxAccept::Ack& accepted) {
    Net::RewardList rewards;
    for (const auto& mail : accepted.rewardList) {
        // A gid that doesn't parse skips only the marking; the mail's items still count.
        if (const auto gid = TryParseInt64(mail->gid)) MarkTaken(*gid);
        rewards.insert(rewards.end(), mail->items.begin(), mail->items.end());
    }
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
    // With a total of 0, AddBoxInven goes by the sum of old and added count.
    user.AddBoxInven(changed.changedBoxIndex, changed.changedBoxCount, 0);
    if (changed.asset) user.Assets()[changed.asset->idx]->SetCost(changed.asset->value);
}

}  // namespace App::Data
