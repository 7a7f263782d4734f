/*
 * Runs the mail box: two lists of mails, a riddle and a coupon field, each behind its own tab. The
 * lists are drawn from the user's data, so whatever changes a mail or fetches them anew must be
 * followed by ShowMails or SetData. Claims go through MailClaim and come back in EndClaim, while a
 * code that was accepted leads to a fresh fetch and back to the main tab. Opening the panel also
 * marks letters without rewards as read.
 */
#include "screens/mail/RewardPanel.h"

#include "core/links/Refusal.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/widgets/TextInput.h"
#include "model/user/Takings.h"
#include "net/connection/Ask.h"
#include "screens/mail/Coupons.h"
#include "screens/mail/Letter.h"
#include "screens/mail/MailClaim.h"
#include "screens/mail/MailEntry.h"
#include "screens/mail/PostItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(RewardPanel) {
    FIELD(buttonClose, buttonClaimAll, buttonClaimAllDisabled, buttonAnswer, buttonCoupon, mailGroup, quizGroup,
          couponGroup, packageGroup, emptyMailObj, emptyPackageObj, quizInput, couponInput, tabMail, tabQuiz, tabCoupon,
          tabPackage, wrapMail, wrapPackageMail);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonClaimAll, OnClickButtonClaimAll);
    CLICK(buttonAnswer, ClickUseCouponBtn);
    CLICK(buttonCoupon, ClickUseCouponBtn2);
}

using App::Net::CouponUse;
using App::Net::InBox;
using App::Net::InBoxAccept;
using Global::Data::User;
using enum App::Enum::UI_TAB_TYPE;

namespace {

constexpr int ROWS = 5;

bool IsWaiting(const Ref<InBox>& mail) {
    return mail->state == InBox::WAITING;
}

bool HoldsRewards(const Ref<InBox>& mail) {
    // A waiting mail without items isn't claimed by the player; SetMessageCheck deals with it.
    return IsWaiting(mail) && !mail->items.empty();
}

void RefreshMenuDots() {
    Global::UI::Panel().NotifyUI(App::Enum::UI_NOTIFY::INBOX);
}

}  // namespace

void RewardPanel::OnCreate() {
    // The coupon tab appears only if the constant is exactly 1.
    tabCoupon->GetNode()->SetActive(Table::ConstInt("Coupon_ShowMenuForIOS") == 1);
    pages.Bind({tabMail, tabPackage, tabQuiz, tabCoupon},
               {{TAB_INBOX_MAIN, {mailGroup}},
                {TAB_INBOX_NOTICE, {packageGroup}},
                {TAB_INBOX_QUIZ, {quizGroup}},
                {TAB_COUPON, {couponGroup}}},
               On(this, &RewardPanel::OnTab));
}

void RewardPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Read once for each opening or refresh, so all rows count their age from the same moment.
    now = Global::Utils().ToLocalTime();
    // A panel opened again returns to the tab it was left on; the main one is for the first time.
    pages.Open(pages.Now() == Invalid ? TAB_INBOX_MAIN : pages.Now());
    SetData();
    SetMessageCheck();
}

// The account was loaded anew, perhaps since the answer to a claim was lost.
void RewardPanel::Reload() {
    // RefreshMails calls back after a failure too, and then the old mails are drawn again.
    RefreshMails(On(this, &RewardPanel::ShowNewMails));
}

void RewardPanel::ShowNewMails() {
    now = Global::Utils().ToLocalTime();
    ShowMails();
    SetMessageCheck();
}

void RewardPanel::OnTab(Tabs::Type tab) {
    // The lists are filled again when their tab is turned to. The riddle and the coupon need
    // nothing here, so what was typed in them stays.
    if (tab == TAB_INBOX_MAIN) SetMailList();
    if (tab == TAB_INBOX_NOTICE) SetPackageMailList();
}

void RewardPanel::SetData() {
    // Unlike ShowMails alone, this goes on to empty both code fields.
    ShowMails();
    SetQuiz();
    SetCouponInput();
}

void RewardPanel::ShowMails() {
    SetMailList();
    SetPackageMailList();
    SetAllRecvBtn();
    SetAlarm();
}

void RewardPanel::SetMailList() {
    Fill(wrapMail, User().InboxList);
}

void RewardPanel::SetPackageMailList() {
    Fill(wrapPackageMail, User().InboxNoticeList);
}

void RewardPanel::Fill(const Ref<ZYUIWrapContent>& list, const MailList& mails) const {
    // The list is copied into the callback together with the time. A row that is filled later thus
    // finds the mail its index meant, even if the user's list has been replaced since.
    const auto fill = [mails, time = now](PostItem& row, int index) {
        // Each row's node carries the gid of the mail it shows, and is renamed whenever the row is
        // filled with another.
        row.GetNode()->SetName(Text::Of(mails[index]->gid));
        row.Init(mails[index], time);
    };
    list->Show<PostItem>(Template::Find("UI/Reward/PostItem"), ROWS, static_cast<int>(mails.size()), fill);
}

void RewardPanel::SetAllRecvBtn() {
    const bool hasRewards = std::ranges::any_of(User().InboxList, HoldsRewards);
    buttonClaimAll->SetActive(hasRewards);
    buttonClaimAllDisabled->SetActive(!hasRewards);
    emptyMailObj->SetActive(User().InboxList.empty());
    emptyPackageObj->SetActive(User().InboxNoticeList.empty());
}

void RewardPanel::SetAlarm() {
    // Each alarm looks at its own list, and a waiting mail without rewards is enough to raise it.
    tabMail->SetAlarm(std::ranges::any_of(User().InboxList, IsWaiting));
    tabPackage->SetAlarm(std::ranges::any_of(User().InboxNoticeList, IsWaiting));
}

// A letter without rewards is read by being shown.
void RewardPanel::SetMessageCheck() {
    for (const Ref<InBox>& mail : User().InboxList) {
        // Mails with rewards stay waiting until they are claimed. The notice list isn't gone
        // through here at all.
        if (!IsWaiting(mail) || !mail->items.empty()) continue;
        // Marked at once, without waiting for the server, so the next pass doesn't report the same
        // letter again. The dots below are told after the whole loop and count it as read.
        mail->state = InBox::TAKEN;
        // Nobody waits for the answer: there is no callback for success, and a refusal is passed
        // over silently.
        Ask<InBoxAccept>(Make<InBoxAccept::Req>(mail->gid), nullptr, App::Net::SILENTLY,
                         {.batched = true, .mayGetLost = true});
    }
    RefreshMenuDots();
}

void RewardPanel::GetSingleReward(int64_t gid) {
    // Rows of both lists call this, so both are searched. A gid that is unknown or already taken
    // starts nothing.
    for (const MailList* list : {&User().InboxList, &User().InboxNoticeList})
        for (const Ref<InBox>& mail : *list)
            if (IsWaiting(mail) && mail->gid == gid) return MailClaim::Begin({mail}, On(this, &RewardPanel::EndClaim));
}

void RewardPanel::OnClickButtonClaimAll() {
    MailList mails;
    // Takes from the main list alone; notices are claimed one by one. Calls to a raid are left out
    // even if they hold rewards, and can still be claimed from their own row.
    std::ranges::copy_if(User().InboxList, std::back_inserter(mails), [](const Ref<InBox>& mail) {
        return HoldsRewards(mail) && mail->category != Letter::RAID_OPENED;
    });
    MailClaim::Begin(mails, On(this, &RewardPanel::EndClaim));
}

// After a refusal the list is fetched anew: a mail that the server no longer has would bar the way to those behind it.
void RewardPanel::EndClaim(const std::string& result) {
    // Needed after a refusal as well, since mails before the refused one may have been taken.
    ShowMails();
    RefreshMenuDots();
    // An expired result is left out and starts no new fetch.
    if (result != App::Net::Result::SUCCESS && result != App::Net::Result::EXPIRED) Reload();
}

void RewardPanel::ClickAllRecv() {
    const auto take = [self = Lease(this)](const InBoxAccept::Ack& ack) {
        App::Data::TakeMails(ack);
        std::vector<App::Net::RewardList> won;
        for (const auto& mail : ack.rewardList) won.push_back(mail->items);
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = won});
        if (self) self->SetData();
        RefreshMenuDots();
    };
    Ask<InBoxAccept>(Make<InBoxAccept::Req>(), take, {.covered = true});
}

void RewardPanel::SetQuiz() {
    // Also removes a reason for refusal that UseCode may have left as the hint.
    quizInput->SetValue("");
    quizInput->SetHint(Util::UIText("UI_ETC_157"));
}

void RewardPanel::SetCouponInput() {
    couponInput->SetValue("");
    couponInput->SetHint(Util::UIText("UI_COUPON_INPUT_01"));
}

void RewardPanel::ClickUseCouponBtn() {
    UseCode(quizInput, true);
}

void RewardPanel::ClickUseCouponBtn2() {
    UseCode(couponInput, false);
}

// What it is worth comes by mail.
void RewardPanel::UseCode(const Ref<TextInput>& input, bool isQuiz) {
    const auto request = Make<CouponUse::Req>(input->Value());
    // Both fields use the same request, and this flag is what tells a riddle's answer from a
    // coupon.
    request->isQuiz = isQuiz;
    const auto take = [self = Lease(this)](const CouponUse::Ack&) {
        // The reward is in none of the lists yet, so they are fetched before the panel shows the
        // result. The panel is held by a lease, as it may be closed during either request.
        RefreshMails([self] {
            if (self) self->InBoxGetResp();
        });
    };
    const auto refused = [isQuiz, input = Lease(input)](const std::string& result) {
        // Here the typed code stays in the field, and no sound or message is given.
        if (result == App::Net::Result::EXPIRED) return;
        // A wrong answer to the riddle just sounds, while a coupon brings up a window. Both come
        // even if the panel has closed meanwhile; the field is touched only if it still exists.
        isQuiz ? Core::PlayRefusal() : Global::UI::Panel().ShowError(Util::UIText("UI_POPUP_COUPON_USE_FAIL_TEXT"));
        if (!input) return;
        input->SetValue("");
        // The reason takes the place of the usual hint until SetQuiz or SetCouponInput puts that
        // back.
        input->SetHint(WhyNoCoupon(result));
    };
    Ask<CouponUse>(request, take, refused, {.covered = true});
}

void RewardPanel::InBoxGetResp() {
    Global::UI::Panel().ShowMessage(Util::UIText("UI_POPUP_SEND_GIFT_MAIL_TEXT"));
    // Turns to the list where the reward is to be found; SetData then draws the fetched mails and
    // clears the used code.
    pages.Turn(TAB_INBOX_MAIN);
    SetData();
    RefreshMenuDots();
}
