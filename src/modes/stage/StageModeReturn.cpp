#include "engine/base/Time.h"
#include "model/rules/ReturnKarma.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "modes/stage/StageMode.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

namespace App::Game {
namespace {

constexpr int WITH_TICKET = 1;
constexpr double SECONDS_TO_READ = 300;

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

// Once the server has heard where the party stands. It waits while a window is open, but perhaps nobody is there.
void StageMode::AutoReturnReservation(int stage) {
    Data::User& user = Global::Data::User();
    const Data::ReturnReservation reserved = user.GetReturnReservation();
    const double since = std::exchange(unreadSince, 0);
    if (!reserved.isReturnReservation || reserved.reservationStage >= stage) return;
    // A ride is paid for; or the party is on its way home.
    if (State() == Enum::STAGE_STATE::JUMP || IsPausedBy(Core::Pauser::REPORT) || IsPausedBy(Core::Pauser::RETURN))
        return;
    const double now = Time::Real();
    if (Global::UI::Panel().GetSubBaseCount() > 0 && (since == 0 || now - since < SECONDS_TO_READ)) {
        unreadSince = since > 0 ? since : now;
        return;
    }
    Guard("StageMode.AutoReturnReservation", [&] {
        const BigInteger price = user.GetPrice(false, 0).min(reserved.price);
        const bool isDouble = reserved.isBonus && user.Assets()[Enum::ASSET::DIAMOND]->CheckCost(price);
        const auto send = rules.followsMapRow ? &Data::User::GameRebornReqForPlanet : &Data::User::GameRebornReq;
        (user.*send)(price.ToNet(), isDouble, nullptr, WITH_TICKET);
    });
}

}  // namespace App::Game
