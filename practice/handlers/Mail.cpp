/*
 * Lists a player's mail, hands out what is attached to it, and turns coupon codes into new mail. A
 * coupon does not pay straight into the account: its items are delivered to the mailbox, where
 * they wait until InBoxAccept grants them. The mailbox belongs to the player's notes, while the
 * coupons and their takers are kept in the world's page.
 */
#include "net/operations/Mail.h"

#include "practice/Handler.h"
#include "practice/account/Coupons.h"
#include "practice/account/Mailbox.h"

namespace Practice {
namespace {

constexpr int PRESENT_MAIL = 5;  // whose words the client knows

// Of the answer to a riddle only the bare words count: "A moth!" is a moth.
std::string BareAnswer(std::string answer) {
    // Expects upper case, which CouponUse provides. The space in each article keeps a word like
    // "APPLE" whole.
    for (const std::string_view article : {"A ", "AN ", "THE "})
        if (answer.starts_with(article)) answer.erase(0, article.size());
    while (answer.ends_with('.') || answer.ends_with('!')) answer.pop_back();
    // Trimmed again, since "MOTH !" still ends in a space once its mark is gone.
    return Text::Trim(answer);
}

}  // namespace

// The newest first.
HANDLE(InBoxList) {
    Mailbox& mailbox = player.notes.Page<Mailbox>();
    ack.iList.assign(mailbox.mails.rbegin(), mailbox.mails.rend());
    mailbox.lastListed = mailbox.lastGid;
}

HANDLE(InBoxAccept) {
    for (const Ref<InBox>& mail : player.notes.Page<Mailbox>().mails) {
        if (mail->state != Mailbox::WAITING || (req.bEntire != 1 && mail->gid != req.gid)) continue;
        mail->state = Mailbox::TAKEN;
        const auto taken = ack.rewardList.emplace_back(Make<InBoxAccept::InboxReward>());
        taken->gid = std::to_string(mail->gid);
        taken->items = player.Grant(mail->items);
    }
    // Asking for everything may find nothing, but asking for one mail that is gone or already
    // taken is refused.
    Require(req.bEntire == 1 || !ack.rewardList.empty(), "__not_existed_reward");
}

HANDLE(CouponUse) {
    auto& coupons = player.world.Page<Coupons>().coupons;
    std::string code = Text::Upper(Text::Trim(req.code));
    if (req.isQuiz) code = BareAnswer(code);
    const auto coupon = std::ranges::find_if(coupons, [&](const Coupon& each) {
        // One coupon may list several codes parted by a slash: "moth/butterfly" accepts either.
        // Its own codes are not stripped of articles, so quiz answers must be stored bare.
        return each.isQuiz == req.isQuiz && std::ranges::count(Text::Split(Text::Upper(each.code), '/'), code) > 0;
    });
    Require(coupon != coupons.end(), "__no_coupon");
    Require(!std::ranges::count(coupon->takers, player.Id()), "__coupon_joined");
    // Zero uses means no limit, just as a zero date below means no end. With 100 uses, the
    // hundredth taker passes because 99 are noted before.
    Require(coupon->uses == 0 || std::ssize(coupon->takers) < coupon->uses, "__coupon_used");
    Require(coupon->until == 0 || Now() < coupon->until, "__coupon_expired");
    coupon->takers.push_back(player.Id());

    const auto mail = Make<InBox>();
    mail->category = PRESENT_MAIL;
    mail->items = coupon->items;
    player.notes.Page<Mailbox>().Deliver(mail);
}

}  // namespace Practice
