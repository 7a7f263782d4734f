#pragma once

#include "net/records/InBox.h"
#include "practice/account/Player.h"

namespace Practice {

// A player's mails; a page of their notebook.
struct Mailbox {
    static constexpr const char* PAGE = "mail";
    static constexpr int WAITING = 1;  // the state of a mail whose rewards were not taken
    static constexpr int TAKEN = 2;

    int64_t lastGid = 0;
    std::vector<Ref<InBox>> mails;
    FIELDS(lastGid, mails);

    // Gives it its id, state and date.
    void Deliver(const Ref<InBox>& mail) {
        mail->gid = ++lastGid;
        mail->state = WAITING;
        mail->date = LocalTime::FromSeconds(Now());
        mails.push_back(mail);
    }

    int Waiting() const {
        return static_cast<int>(std::ranges::count_if(mails, [](const auto& mail) { return mail->state == WAITING; }));
    }
};

}  // namespace Practice
