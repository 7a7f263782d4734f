#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "modes/stage/ReturnKarma.h"
#include "modes/stage/StageMode.h"
#include "net/protocol/Result.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

namespace App::Game {
namespace {

using enum Enum::UI_PANEL;

constexpr int WITH_TICKET = 1;
constexpr int64_t OFF_REWARD_READ_WITHIN = 300;

// A change of the scene would take away the word that the goods have arrived.
bool IsPaying() {
    const UI::Panel& panel = Global::UI::Panel();
    return panel.IsOpen(SHOP_PANEL) && (panel.IsOpen(CONNECTING_PANEL) || panel.IsOpen(POPUP_PANEL));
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

// Or nobody is there to read it.
bool StageMode::IsOffRewardRead() const {
    if (isOffRewardDue) return false;
    return !Global::UI::Panel().IsOpen(OFFLINE_REWARD_PANEL) ||
           Global::Utils().Secs() - offRewardCame > OFF_REWARD_READ_WITHIN;
}

// The player reads first what the party has found, and may let it run on.
void StageMode::CatchUpOnReturn() {
    if (heldReturn > 0 && IsOffRewardRead() && !IsPaying()) AutoReturnReservation(std::exchange(heldReturn, 0));
}

void StageMode::AutoReturnReservation(int stage) {
    Data::User& user = Global::Data::User();
    const Data::ReturnReservation reserved = user.GetReturnReservation();
    if (!reserved.isReturnReservation || reserved.reservationStage >= stage || isReturnAsked) return;
    if (rules.followsMapRow && user.NowMax() + 1 < Global::Notifier().RebornMinStage()) return;
    if (!IsOffRewardRead() || IsPaying()) {
        heldReturn = stage;
        return;
    }

    const bool sent = Guard("StageMode.AutoReturnReservation", [&] {
        const BigInteger price = user.GetPrice(false, 0).min(reserved.price);
        const bool isDouble = reserved.isBonus && user.Assets()[Enum::ASSET::DIAMOND]->CheckCost(price);
        const Net::OnNetRecv answered(this, [this](const std::string& result, const std::string&, const auto&) {
            isReturnAsked = result == Net::Result::SUCCESS;
        });
        const auto send = rules.followsMapRow ? &Data::User::GameRebornReqForPlanet : &Data::User::GameRebornReq;
        isReturnAsked = true;
        (user.*send)(price.ToNet(), isDouble, answered, WITH_TICKET);
    });
    if (!sent) isReturnAsked = false;
}

}  // namespace App::Game
