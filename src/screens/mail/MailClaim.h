#pragma once

#include <deque>

#include "core/enums/REWARD_TYPE.h"
#include "engine/base/Event.h"
#include "net/operations/Mail.h"

// Claims mails one after another, and shows in one window what they came to. One that is refused ends it: the
// window shows what the others before it have brought, and then comes the reason.
class MailClaim : public Object {
public:
    // Hears once of the end, with the last result: the lists want to be drawn anew either way.
    using OnEnded = Handler<const std::string&>;

    static void Begin(const std::vector<Ref<App::Net::InBox>>& mails, OnEnded ended,
                      std::vector<App::Enum::REWARD_TYPE> unlisted = {});

    // One mail was claimed by itself: takes what was in it, and shows that as it came.
    static void ShowTaken(App::Net::InBox& mail, const App::Net::InBoxAccept::Ack& ack);

private:
    static void ClaimNext(const Ref<MailClaim>& claim);
    void ShowTotals(Action onClose = {}) const;

    std::deque<int64_t> waiting;
    App::Net::RewardList won;
    OnEnded ended;
    std::vector<App::Enum::REWARD_TYPE> unlisted;  // kinds that the window leaves out
};
