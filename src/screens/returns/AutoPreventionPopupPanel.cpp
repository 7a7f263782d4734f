/*
 * Asks the player to confirm a return and turns into a warning after too many touches beside the
 * window. A confirmed return goes through GameRebornReq, which reports the stage first; the answer
 * only reserves SendReturn, and the next OnFrame runs it. `isAction` bars further presses and
 * stray touches from the request until it is refused, called off or the panel is opened anew.
 */
#include "screens/returns/AutoPreventionPopupPanel.h"

#include "core/Global.h"
#include "core/links/Refusal.h"
#include "engine/base/Dice.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Reports.h"
#include "screens/common/ReportStage.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/IPhoneXAnchorWidget.h"

DESCRIBE(AutoPreventionPopupPanel) {
    FIELD(minVector, maxVector, LBTitle, LBMsg, GOAlertBtn, GOPopupBackground);
    METHOD(ReturnBtnClick, BounsReturnBtnClick);
    CLICK(GOAlertBtn, OnClickButton);
    CLICK(barrier, OnClickWrongTouchArea);
}

namespace {

constexpr int WRONG_TOUCHES = 9;  // the reason of the report
constexpr int WINDOW_TAKES_TOUCHES = 2;

}  // namespace

void AutoPreventionPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    isAction = isBtnTouch = false;
    reservedMethod = nullptr;
    const auto opening = data.Get<Opening>(0, {});
    isBonusReturn = opening.isDoubled;
    if (opening.isWarning)
        ShowWarningForm();
    else
        ShowConfirmForm();
}

void AutoPreventionPopupPanel::ShowConfirmForm() {
    popupType = AutoPreventionPopupType::ReturnConfirm;
    GOPopupBackground->touchable = Table::ConstInt("AUTO_CHECK_REBORN_AREATYPE") == WINDOW_TAKES_TOUCHES;
    const Ref<Node>& window = mainWidget->GetNode();
    // Both axes are drawn anew for each opening, and the depth is kept.
    window->SetLocalPosition({Dice::Looks().Between(minVector.x, maxVector.x),
                              Dice::Looks().Between(minVector.y, maxVector.y), window->LocalPosition().z});
    LBTitle->SetKey("UI_ETC_240");
    LBMsg->SetKey("UI_ETC_241");
    // The paid return replaces the plain question with one that names its price.
    if (isBonusReturn) LBMsg->SetText(ReturnTerms::Question(true, data.Get<Opening>(0).price));
}

void AutoPreventionPopupPanel::ShowWarningForm() {
    popupType = AutoPreventionPopupType::Wraning;
    Ask<App::Net::AbuseAdd>(Make<App::Net::AbuseAdd::Req>(WRONG_TOUCHES), nullptr, App::Net::SILENTLY,
                            {.covered = true, .mayGetLost = true});
    Core::RunningBattle::Inst().Pause(Core::Pauser::GAME);
    LBTitle->SetKey("UI_ETC_242");
    LBMsg->SetKey("UI_ETC_243");
}

void AutoPreventionPopupPanel::OnClickButton() {
    // The same button serves both forms, and in the warning it ends the game.
    if (IsWarningPopup()) return Loop::Quit();
    GameRebornReq(isBonusReturn);
}

void AutoPreventionPopupPanel::OnClickWrongTouchArea() {
    // The exchange stands last, so touches ignored for the other reasons do not use up the one
    // that counts for this opening.
    if (IsWarningPopup() || isAction || std::exchange(isBtnTouch, true)) return;
    // The count lives outside the panel and adds up over its openings. With a limit of 3, the
    // first three wrong touches close the window and the fourth brings the warning.
    if (++Global::Taps().wrongInputCount > Table::ConstInt("AUTO_CHECK_REBORN"))
        ShowWarningForm();
    else
        EndPanel();
}

void AutoPreventionPopupPanel::GameRebornReq(bool isDouble) {
    if (isAction || IsClosing() || !ReturnTerms::IsPossible()) return;
    isAction = true;

    const auto reported = [self = Lease(this), isDouble](const Standstill& standstill) {
        // The lease is checked because the panel may be gone when the answer comes.
        if (self) self->reservedMethod = [self, isDouble, standstill] { self->SendReturn(isDouble); };
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        // A refusal frees the button for another try.
        if (self) self->isAction = false;
        App::Net::ShowRefusal(result);
    };
    ReportStage(reported, refused);
}

void AutoPreventionPopupPanel::OnFrame() {
    // Taken out of the field before it runs, so it runs once and outlives the Init that SendReturn
    // may call, which clears the field. Most frames find it empty.
    std::exchange(reservedMethod, nullptr)();
}

// The report may have brought the party on, or a ride has begun meanwhile.
void AutoPreventionPopupPanel::SendReturn(bool isDouble) {
    if (ReturnTerms::IsWarping()) {
        isAction = false;
        return Core::Refuse(Util::UIText("UI_JUMPING"));
    }
    // For more than the player has seen, the party does not go home unasked.
    const BigInteger price = data.Get<Opening>(0, {}).price, now = Global::Data::User().GetPrice(false, 0);
    // If the player saw 100 and it now costs 120, the window opens again with 120 and waits for a
    // new press. If it has become cheaper, the return goes on with the price seen.
    if (isBonusReturn && now > price)
        return Init(UI_PANEL::AUTO_PREVENTION_POPUP_PANEL, {Opening{.isDoubled = true, .price = now}});

    const auto close = [self = Lease(this)](auto&&...) {
        if (self) self->EndPanel();
    };
    ReturnTerms::AskForReturn(isDouble, price, close);
}
