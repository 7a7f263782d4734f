#pragma once

#include "net/records/InBox.h"
#include "practice/account/Player.h"

namespace Practice {

// A player's mails; a page of their notebook.
struct Mailbox {
    static constexpr const char* PAGE = "mail";
    static constexpr int WAITING = 1;  // the state of a mail whose rewards were not taken
    static constexpr int TAKEN = 2;

    static constexpr size_t KEPT = 100;  // while there are rewards to take in older ones, more

    int64_t lastGid = 0;
    int64_t lastListed = 0;  // the newest that the client knows of
    std::vector<Ref<InBox>> mails;
    FIELDS(lastGid, lastListed, mails);

    // Gives it its id, state and date.
    void Deliver(const Ref<InBox>& mail) {
        const auto oldest = std::ranges::find(mails, TAKEN, [](const auto& each) { return each->state; });
        if (mails.size() >= KEPT && oldest != mails.end()) mails.erase(oldest);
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
