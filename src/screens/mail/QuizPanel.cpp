/*
 * Sends the typed answer to the server as a coupon code and shows how it went. A wrong one turns
 * the label into a red warning and leaves the panel open for another try. A right one fetches the
 * mails, so that the reward is in the list, then plays the effect if there is one and closes the
 * panel. From the right answer until the next Init further clicks are ignored.
 */
#include "screens/mail/QuizPanel.h"

#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Label.h"
#include "engine/widgets/TextInput.h"
#include "net/connection/Ask.h"
#include "net/operations/Mail.h"
#include "screens/mail/Coupons.h"
#include "screens/mail/MailEntry.h"
#include "screens/mail/RewardPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(QuizPanel) {
    FIELD(GOCloseBtn, GOUseCouponBtn, LBAnswer, GOInputBox, eff, isTest, closeDelay);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOUseCouponBtn, ClickUseCouponBtn);
}

using App::Net::CouponUse;

namespace {

const Color HINT = Color::Bytes(89, 154, 174, 255), WARNING = Color::Bytes(255, 0, 0, 255);

}  // namespace

void QuizPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Without this a panel opened again after a right answer would ignore its button.
    isSolved = false;
    SetData();
}

void QuizPanel::SetData() {
    GOInputBox->SetValue("");
    // A warning leaves the label red, so the colour is put back along with the text.
    LBAnswer->tint = HINT;
    LBAnswer->SetText(Util::UIText("UI_ETC_158"));
}

void QuizPanel::ClickUseCouponBtn() {
    if (isSolved) return;
    // Success and refusal end in the same method. The lease covers a panel that was closed before
    // the answer came.
    const auto answered = [self = Lease(this)](const std::string& result) {
        if (self) self->CouponUserResp(result);
    };
    const auto take = [answered](const CouponUse::Ack&) { answered(App::Net::Result::SUCCESS); };
    Ask<CouponUse>(Make<CouponUse::Req>(GOInputBox->Value()), take, answered, {.covered = true});
}

void QuizPanel::WarningMsg(const std::string& text) {
    Core::PlayRefusal();
    GOInputBox->SetValue("");
    LBAnswer->tint = WARNING;
    LBAnswer->SetText(text);
}

void QuizPanel::CouponUserResp(const std::string& result) {
    // Made at the first answer, right or wrong, and kept stopped until SuccessEff plays it. Later
    // answers use the same one.
    if (!eff.empty() && !effPaly) {
        effPaly = Make<ZYUIPartclePlay>(GOUseCouponBtn, "Effects/UI/" + eff);
        effPaly->Stop();
    }
    isSolved = isTest || result == App::Net::Result::SUCCESS;
    if (isSolved) {
        LBAnswer->SetText("");
        GameOption::PlayEffect(Audio::Clip("Sound/quest_done"));
    }
    // A test skips the fetching of mails and goes straight to the effect, whatever the server
    // said.
    if (isTest)
        Start(SuccessEff());
    else if (isSolved)
        RefreshMails([self = Lease(this)] {
            if (self) self->InBoxGetResp();
        });
    else
        WarningMsg(WhyNoCoupon(result));
}

void QuizPanel::InBoxGetResp() {
    // The mail box may lie open beneath this popup, and then it draws the fetched mails.
    if (auto* mails = Global::UI::Panel().As<RewardPanel>(UI_PANEL::REWARD_PANEL)) mails->SetData();
    // Without an effect there is nothing to wait for. The cast gives both branches the type void,
    // which the conditional needs.
    effPaly ? void(Start(SuccessEff())) : EndPanel();
}

Routine QuizPanel::SuccessEff() {
    if (effPaly) effPaly->Play();
    // The panel stays open for closeDelay seconds, so that the effect can be seen.
    co_await Wait::Seconds(closeDelay);
    EndPanel();
}
