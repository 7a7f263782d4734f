#include "core/links/Popups.h"
#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touch.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "modes/stage/ReturnKarma.h"
#include "modes/stage/StageMode.h"
#include "net/protocol/Result.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/base/BasePanel.h"
#include "ui/panels/links/EventScreens.h"

namespace App::Game {
namespace {

using enum Enum::UI_PANEL;

constexpr int WITH_TICKET = 1;
constexpr double SECONDS_TO_READ = 300;

// A change of the scene would take away the word that the goods have arrived.
bool IsPaying() {
    const UI::Panel& panel = Global::UI::Panel();
    const bool isAtCounter = panel.IsOpen(SHOP_PANEL) || panel.IsOpen(EVENT_PANEL);  // the fair's
    return panel.IsOpen(CONNECTING_PANEL) || (isAtCounter && panel.IsOpen(POPUP_PANEL));
}

// It may be paid for, and shall still count for this return. Left alone, it is over in half a minute.
bool IsTossingCoin() {
    const auto* coin = Global::UI::Panel().As<BasePanel>(MAIN_LUCKY_COIN_PANEL);
    return coin && Global::UI::Panel().IsOpen(MAIN_LUCKY_COIN_PANEL) && coin->data.Get<UI::LuckyCoinOpening>(0).isToss;
}

// A letter or a guild's first words would be gone, also while another field or a message is looked at.
bool IsWriting() {
    const UI::Panel& panel = Global::UI::Panel();
    if (panel.IsOpen(GUILD_MSG_PANEL) || panel.IsOpen(GUILD_CREATE_PANEL)) return true;
    const Ref<Node> field = Touch::Selected();
    const Ref<TextInput> text = field ? field->Get<TextInput>() : nullptr;
    return text && !text->Value().empty();
}

// What is read in the next run: the shop's message over which the party has gone home, and that its diamonds could not
// double the return any more.
struct ForTheNextRun {
    std::vector<Core::MessageOpening> messages;
};

void KeepMessage() {
    const auto* popup = Global::UI::Panel().As<BasePanel>(POPUP_PANEL);
    if (popup && IsPaying()) Service<ForTheNextRun>().messages.push_back(popup->data.Get<Core::MessageOpening>(0));
}

}  // namespace

double StageMode::RebornFormula(int stage) const {
    return ReturnKarma::Base(MapId(), stage);
}

BigInteger StageMode::RebornReward(int stage, bool isDoubleReward) {
    if (stage < 1) return 0;
    return ReturnKarma::WithBonus(RebornFormula(stage), isDoubleReward);
}

BigInteger StageMode::RebornBaseReward(int stage) {
    return stage + 1 < Global::Notifier().RebornMinStage() ? BigInteger() : BigInteger(RebornFormula(stage));
}

void StageMode::TellUnread() {
    constexpr float ONCE_THE_SCREENS_ARE_UP = 1;
    if (Service<ForTheNextRun>().messages.empty()) return;
    Tweens::Later(ONCE_THE_SCREENS_ARE_UP, [] {
        UI::Panel& panel = Global::UI::Panel();
        if (!panel.IsStageScene()) return;  // a duel came first
        for (const auto& message : std::exchange(Service<ForTheNextRun>().messages, {})) panel.ShowPanel(message);
    });
}

// The player reads first what the party has found, and may let it run on. A planned return also waits for the end of a
// ride or a dance, for a payment and for who writes, but not for ever: nobody may be there.
bool StageMode::IsPlayerBusy() {
    const bool isPlanned = Global::Data::User().GetReturnReservation().isReturnReservation;
    const bool isUnderWay = State() == Enum::STAGE_STATE::JUMP || State() == Enum::STAGE_STATE::DANCE;
    const bool isReturning = IsPausedBy(Core::Pauser::REPORT);  // by hand, which is what the player wants by now
    const bool isBusy = isOffRewardDue || Global::UI::Panel().IsOpen(OFFLINE_REWARD_PANEL) ||
                        (isPlanned && (isUnderWay || isReturning || IsPaying() || IsTossingCoin() || IsWriting()));
    if (!isBusy || busySince == 0) busySince = isBusy ? Time::Real() : 0;
    return isBusy && (isOffRewardDue || !isPlanned || Time::Real() - busySince <= SECONDS_TO_READ);
}

// The server has heard where the party stands. While the player was busy, another absence may have passed: its way
// belongs to this run, so the server is asked once more.
void StageMode::AutoReturnReservation(int stage) {
    if (IsPlayerBusy())
        isBeginDue = true;
    else
        ReturnAsPlanned(stage);
}

void StageMode::ReturnAsPlanned(int stage) {
    Data::User& user = Global::Data::User();
    const Data::ReturnReservation reserved = user.GetReturnReservation();
    if (!reserved.isReturnReservation || reserved.reservationStage >= stage || isReturnAsked) return;
    if (rules.followsMapRow && !Global::Notifier().IsWayHomeOpen()) return;

    const bool sent = Guard("StageMode.AutoReturnReservation", [&] {
        const BigInteger price = user.GetPrice(false, 0).min(reserved.price);
        const bool isDouble = reserved.isBonus && user.Assets()[Enum::ASSET::DIAMOND]->CheckCost(price);
        const bool isTooDear = reserved.isBonus && !isDouble;
        const Net::OnNetRecv answered(this, [=, this](const std::string& result, const std::string&, const auto&) {
            isReturnAsked = result == Net::Result::SUCCESS;
            if (!isReturnAsked) return;
            KeepMessage();
            if (isTooDear) Service<ForTheNextRun>().messages.push_back({.text = Util::UIText("UI_HOME_NOT_DOUBLED")});
        });
        const auto send = rules.followsMapRow ? &Data::User::GameRebornReqForPlanet : &Data::User::GameRebornReq;
        isReturnAsked = true;
        ReportParty();  // the next run does not speak for this one
        (user.*send)(price.ToNet(), isDouble, answered, WITH_TICKET);
    });
    if (!sent) isReturnAsked = false;
}

}  // namespace App::Game
