#include "net/operations/Mail.h"

#include "practice/Handler.h"
#include "practice/account/Mailbox.h"

namespace Practice {

HANDLE(InBoxList) {
    ack.iList = player.notes.Page<Mailbox>().mails;
}

HANDLE(InBoxAccept) {
    for (const Ref<InBox>& mail : player.notes.Page<Mailbox>().mails) {
        if (mail->state != Mailbox::WAITING || (req.bEntire != 1 && mail->gid != req.gid)) continue;
        mail->state = Mailbox::TAKEN;
        const auto taken = ack.rewardList.emplace_back(Make<InBoxAccept::InboxReward>());
        taken->gid = std::to_string(mail->gid);
        taken->items = player.Grant(mail->items);
    }
    Require(req.bEntire == 1 || !ack.rewardList.empty(), "__not_existed_reward");
}

}  // namespace Practice
