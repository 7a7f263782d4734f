#pragma once

#include "model/user/User.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class TextInput;
class ZYUIWrapContent;

// The mail box: letters, parcels from the shop, a riddle and coupons. It shows the account's mails, which OpenMailBox
// has just fetched, and opens on the page on which it was closed.
class RewardPanel : public TSBasePanel {
    COMPONENT(RewardPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void SetData();
    void ResetPanel() { SetAllRecvBtn(); }
    void SetAlarm();

    void GetSingleReward(int64_t gid);
    // Claims the whole box with one request, and shows what was in it mail by mail.
    void ClickAllRecv();

private:
    using MailList = App::Data::User::MailList;

    void OnCreate() override;
    void OnTab(Tabs::Type tab);
    void ShowMails();
    void ShowNewMails();
    void SetMailList();
    void SetPackageMailList();
    void Fill(const Ref<ZYUIWrapContent>& list, const MailList& mails) const;
    void SetAllRecvBtn();
    void SetMessageCheck();

    void OnClickButtonClaimAll();
    void EndClaim(const std::string& result);

    void ClickUseCouponBtn();
    void ClickUseCouponBtn2();
    void UseCode(const Ref<TextInput>& input, bool isQuiz);
    void SetQuiz();
    void SetCouponInput();
    void InBoxGetResp();

    Ref<Node> buttonClose, buttonClaimAll, buttonClaimAllDisabled, buttonAnswer, buttonCoupon;
    Ref<Node> mailGroup, quizGroup, couponGroup, packageGroup, emptyMailObj, emptyPackageObj;
    Ref<TextInput> quizInput, couponInput;
    Ref<TabContainer> tabMail, tabQuiz, tabCoupon, tabPackage;
    Ref<ZYUIWrapContent> wrapMail, wrapPackageMail;

    Tabs pages;
    LocalTime now;  // when its mails were fetched
};
