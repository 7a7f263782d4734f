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
    HAS_FIELDS;

    // Gives it its id, state and date.
    void Deliver(const Ref<InBox>& mail);
    // Sends a mail from the game itself; the words are keys of texts. Nothing goes without items.
    void Send(std::string title, std::string body, RewardList items);
    int Waiting() const;
};

}  // namespace Practice
