/*
 * Stores mails in the order of their delivery, numbered upwards. Send builds a mail and hands it
 * to Deliver, which stamps and appends it.
 */
#include "practice/account/Mailbox.h"

namespace Practice {

FIELDS_OF(Mailbox, lastGid, lastListed, mails);

void Mailbox::Deliver(const Ref<InBox>& mail) {
    // New mails go to the end, so the first taken one is the oldest. One at most makes room for
    // each delivery.
    const auto oldest = std::ranges::find(mails, TAKEN, [](const auto& each) { return each->state; });
    if (mails.size() >= KEPT && oldest != mails.end()) mails.erase(oldest);
    mail->gid = ++lastGid;
    mail->state = WAITING;
    mail->date = LocalTime::FromSeconds(Now());
    mails.push_back(mail);
}

void Mailbox::Send(std::string title, std::string body, RewardList items) {
    if (items.empty()) return;
    const auto mail = Make<InBox>();
    mail->title = std::move(title);
    mail->body = std::move(body);
    mail->name = "UI_ETC_156";
    mail->items = std::move(items);
    Deliver(mail);
}

int Mailbox::Waiting() const {
    return static_cast<int>(std::ranges::count_if(mails, [](const auto& mail) { return mail->state == WAITING; }));
}

}  // namespace Practice
