/*
 * Runs the window for returning: it shows what a return would bring, asks the player, and sends or
 * plans the return. While open it refreshes itself every second, as the battle goes on behind it.
 * A return passes from AskToReturn through a question or a touch check; after the question the
 * stage is reported and SendReturn checks everything again, since the conditions and the price may
 * have changed in the meantime. The menu's own Refresh calls are ignored while the window is
 * closed.
 */
#include "screens/menu/OpenMenuPanelReturnPivotGroup.h"

#include "battle/mode/BattleScreens.h"
#include "core/links/Application.h"
#include "core/links/Refusal.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/DoublingPrice.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/common/ReportStage.h"
#include "screens/menu/MenuButtons.h"
#include "screens/returns/AutoPreventionPopupPanel.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(OpenMenuPanelReturnPivotGroup) {
    FIELD(buttonClose, labelStage, labelKarma, couponObj, labelCoupon, eventObj, labelEventTime, labelDoubleKarma,
          buttonReturn, buttonDouble, buttonReservation, planObj, cancelObj, labelReserved);
    // Registered by name, because Open and Close start and cancel the repeated call with the
    // string "Refresh".
    METHOD(Refresh);
    CLICK(buttonClose, Close);
    CLICK(buttonReservation, OnClickButtonReservation);
}

namespace {

using App::Enum::ASSET;
using App::Enum::UI_PANEL;
using Global::Data::User;
using ReturnTerms::Grouped;
using ReturnTerms::Short;
using Util::UIText;
using State = UIButtonSet::ButtonState;

constexpr int CHECKED_RETURN = 10;  // every tenth return by hand asks for a touch that no machine makes

BigInteger Price() {
    return User().GetPrice(false, 0);
}

bool CanPay() {
    return User().Assets()[ASSET::DIAMOND]->CheckCost(Price());
}

std::string FromStageText() {
    return Text::Format(UIText("UI_HOME_LOCKED"), Global::Notifier().RebornMinStage());
}

// The key of the text that says why no return can be planned; empty when one can.
std::string ReservationObstacle() {
    // The first obstacle that applies is the one named, so a player with no ticket reads about
    // that before anything about stages.
    if (User().Assets()[ASSET::REBORN_TICKET]->Value() < 1) return "UI_HOME_NO_TICKET";
    if (!ReturnTerms::HasWayToGo()) return "UI_HOME_PLAN_AT_BEST";
    if (User().MaxLv() < Global::Notifier().RebornMinStage()) return "UI_HOME_PLAN_TOO_EARLY";
    return {};
}

}  // namespace

void OpenMenuPanelReturnPivotGroup::OnCreate() {
    Util::Clicks(buttonReturn->GetNode()).Add(this, [this] { AskToReturn(false); });
    Util::Clicks(buttonDouble->GetNode()).Add(this, [this] { AskToReturn(true); });
}

void OpenMenuPanelReturnPivotGroup::Open() {
    GetNode()->SetActive(true);
    // The repeated call starts a second later, so without this the window would show old values
    // until then.
    Refresh();
    CallRepeating("Refresh", 1, 1);
}

void OpenMenuPanelReturnPivotGroup::Close() {
    // Ends the repetition along with the window. The menu also calls Close on a window that is not
    // open.
    CancelCall("Refresh");
    GetNode()->SetActive(false);
}

void OpenMenuPanelReturnPivotGroup::Refresh() {
    if (!IsOpen() || !User().IsLoaded()) return;
    const bool possible = ReturnTerms::IsPossible();
    // Karma is asked for only when a return is possible; otherwise the label shows a gain of 0.
    const BigInteger karma = possible ? ReturnTerms::Karma() : 0;
    labelStage->SetText(Text::Format(UIText("UI_HOME_WHERE"), User().CurrentMapName(), User().FarthestStage()));
    labelKarma->SetText("+" + Short(karma));
    labelDoubleKarma->SetText(possible ? "+" + Short(ReturnTerms::Karma(true)) : "");

    const int coupons = ReturnTerms::UsableCoupons();
    couponObj->SetActive(coupons > 0);
    labelCoupon->SetText(Text::Format(UIText("UI_KARMA_TEN_TIMES_TEXT"), coupons));
    ShowEventMark();

    buttonReturn->SetData(possible ? State::Enabled : State::Disabled, FromStageText());
    // Doubling also needs enough diamonds. If only those are lacking, the button still shows its
    // price; the dash stands for no return at all.
    buttonDouble->SetData(possible && CanPay() ? State::Enabled : State::Disabled, possible ? Grouped(Price()) : "-");

    const App::Data::ReturnReservation planned = User().GetReturnReservation();
    cancelObj->SetActive(planned.isReturnReservation);
    planObj->SetActive(!planned.isReturnReservation);
    // An obstacle changes only the picture here. The click still arrives, and
    // OnClickButtonReservation then tells the player the reason.
    planObj->Get<Sprite>()->SetArt(ReservationObstacle().empty() ? "ui/btn_teal" : "ui/btn_teal_off");
    labelReserved->SetText(Text::Format(UIText("UI_HOME_AT_STAGE"), planned.reservationStage));
}

void OpenMenuPanelReturnPivotGroup::ShowEventMark() {
    const Ref<App::Net::EventMap> events = Global::Events();
    const auto [sale, item] = App::Data::SaleOfDoubling(User().CurrentPlayingMapId());
    // Without events the time left counts as 0, which hides the mark just as an ended sale does.
    const int64_t left = events ? events->GetEventEndTime(sale, item) - Global::Utils().Secs() : 0;
    eventObj->SetActive(left > 0);
    if (left <= 0) return;
    // Below a day, up to 86399 seconds, the time is shown as hours, minutes and seconds; from
    // 86400 on the coarser format takes over.
    const std::string time = left < LocalTime::secondsPerDay
                                 ? Util::ConvertSecToTimeString(left, Util::HOURS_MINUTES_SECONDS)
                                 : Util::ConvertSecToTimeTypeString(left, 2);
    labelEventTime->SetText(Text::Format(UIText("UI_HOME_FAIR"), time));
}

// Whether the party may go home now. When it may not, the player reads why.
bool OpenMenuPanelReturnPivotGroup::CheckReturn(bool isDouble) const {
    // The order decides which reason is read when several apply: the stage, then a jump under way,
    // then the price. The price matters for a doubled return only.
    const std::string obstacle = !ReturnTerms::IsPossible() ? FromStageText()
                                 : ReturnTerms::IsWarping() ? UIText("UI_JUMPING")
                                 : isDouble && !CanPay()    ? UIText("UI_HOME_TOO_DEAR")
                                                            : "";
    if (!obstacle.empty()) Core::Refuse(obstacle);
    return obstacle.empty();
}

void OpenMenuPanelReturnPivotGroup::AskToReturn(bool isDouble) {
    if (!CheckReturn(isDouble)) return;
    // Counts the return about to be made: after 9 returns (9 + 1) % 10 is 0 and the touch check
    // appears, after 10 it is 1 and the plain question does.
    if ((User().AllSumRebornCount() + 1) % CHECKED_RETURN != 0) return Question(isDouble);
    Global::UI::Panel().ShowPanel(AutoPreventionPopupPanel::Opening{.isDoubled = isDouble, .price = Price()});
}

void OpenMenuPanelReturnPivotGroup::Question(bool isDouble) {
    // Read once, so that the price in the question is the same one that SendReturn later compares
    // with.
    const BigInteger price = Price();
    const std::string question = ReturnTerms::Question(isDouble, price);
    const auto agreed = [=, self = Lease(this)] {
        if (!self) return;
        // The stage is reported after the player agrees and before the return is sent.
        ReportStage([=](auto&&) { self->SendReturn(isDouble, price); }, App::Net::ShowRefusal);
    };
    Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{.title = "UI_ETC_240", .text = question, .yes = agreed});
}

void OpenMenuPanelReturnPivotGroup::SendReturn(bool isDouble, const BigInteger& agreedPrice) {
    // Time has passed since the question, so the conditions are checked again and a new obstacle
    // is shown.
    if (!CheckReturn(isDouble)) return;
    // The battle went on behind the question. Behind a locked phone only a sale can have ended, which still counts.
    const bool isReloading = Core::Application::Inst().IsReloading();
    // If 100 was agreed and the price is now 120, the player is asked again with the new price. At
    // 100 or less the request goes out with the agreed 100. A return without doubling skips this.
    if (isDouble && !isReloading && Price() > agreedPrice) return Question(isDouble);
    ReturnTerms::AskForReturn(isDouble, agreedPrice, nullptr);
}

void OpenMenuPanelReturnPivotGroup::OnClickButtonReservation() {
    App::UI::Panel& panels = Global::UI::Panel();
    if (User().GetReturnReservation().isReturnReservation) {
        // The plan has to be gone before the screens below are redrawn, as they read it from the
        // account. ResetReturnButton updates the whole menu, and this window with it, so the
        // button for planning comes back.
        User().CancelReturnReservation();
        if (auto* main = panels.As<App::UI::IMainPanel>(UI_PANEL::MAIN_PANEL)) main->SetScheduledReturnInfo();
        GetNode()->GetAbove<App::Game::SideMenuScreen>()->ResetReturnButton();
    } else if (const std::string obstacle = ReservationObstacle(); !obstacle.empty()) {
        Core::Refuse(UIText(obstacle));
    } else {
        // Planning happens in its own panel; nothing is reserved by this click.
        panels.ShowPanel(UI_PANEL::RETURN_RESERVATION_PANEL);
    }
}
