/*
 * Claims a queue of mails with one request at a time: the answer to each adds to the winnings and
 * sends the next. The end is reached when the queue is empty or at the first refusal, and both
 * report to the caller and show the summed rewards. The claim has no owner but the callbacks of
 * the request under way, which hold it until the last answer. ShowTaken stands apart and handles
 * the answer to a request that somebody else has sent.
 */
#include "screens/mail/MailClaim.h"

#include "model/user/Takings.h"
#include "net/connection/Ask.h"
#include "screens/mail/RewardPanel.h"
#include "screens/rewards/RewardTotals.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

using App::Enum::UI_PANEL;
using App::Net::InBoxAccept;
using App::Net::RewardList;

void MailClaim::Begin(const std::vector<Ref<App::Net::InBox>>& mails, OnEnded ended,
                      std::vector<App::Enum::REWARD_TYPE> unlisted) {
    // With nothing to claim, no request goes out and `ended` isn't called.
    if (mails.empty()) return;
    const auto claim = Make<MailClaim>();
    for (const Ref<App::Net::InBox>& mail : mails) claim->waiting.push_back(mail->gid);
    claim->ended = std::move(ended);
    claim->unlisted = std::move(unlisted);
    ClaimNext(claim);
}

void MailClaim::ClaimNext(const Ref<MailClaim>& claim) {
    if (claim->waiting.empty()) {
        // The caller hears of the end before the window with the totals opens.
        claim->ended(App::Net::Result::SUCCESS);
        return claim->ShowTotals();
    }
    const int64_t mail = claim->waiting.front();
    // Taken off the queue before the request is sent, so the next round goes on with the mail
    // behind it.
    claim->waiting.pop_front();
    const auto take = [claim, mail](const InBoxAccept::Ack& ack) {
        const RewardList rewards = App::Data::TakeMail(mail, ack);
        claim->won.insert(claim->won.end(), rewards.begin(), rewards.end());
        ClaimNext(claim);
    };
    const auto refused = [claim](const std::string& result) {
        const auto tell = [result] { App::Net::ShowRefusal(result); };
        // If the second of three mails is refused, the window shows what the first brought,
        // closing it tells the reason, and the third isn't asked for. If the first is refused
        // there is nothing to show, and the reason comes at once.
        claim->won.empty() ? tell() : claim->ShowTotals(tell);
        claim->ended(result);
    };
    Ask<InBoxAccept>(Make<InBoxAccept::Req>(mail), take, refused, {.covered = true});
}

void MailClaim::ShowTotals(Action onClose) const {
    // The window takes a list of lists; the whole claim goes in as a single one, summed and put in
    // order.
    const std::vector<RewardList> totals = {RewardTotals::InOrder(RewardTotals::Sum(won), unlisted)};
    Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = totals, .onClose = std::move(onClose)});
}

void MailClaim::ShowTaken(App::Net::InBox& mail, const InBoxAccept::Ack& ack) {
    App::Data::TakeMail(mail.gid, ack);
    // Must be set before the panels are told, since they draw a mail by its state.
    mail.state = App::Net::InBox::TAKEN;
    std::vector<RewardList> won;
    for (const auto& taken : ack.rewardList) won.push_back(taken->items);
    Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = won});
    Global::UI::Panel().NotifyUI(App::Enum::UI_NOTIFY::INBOX);
    if (auto* mails = Global::UI::Panel().As<RewardPanel>(UI_PANEL::REWARD_PANEL)) mails->ResetPanel();
}
