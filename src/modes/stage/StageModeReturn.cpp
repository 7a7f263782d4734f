#include "core/enums/DECK_SLOT.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "modes/maps/PlanetUtil.h"
#include "modes/stage/StageMode.h"
#include "net/protocol/Result.h"
#include "tables/Tables.h"

namespace App::Game {
namespace {

using Table::Const;

constexpr int WITH_TICKET = 1;

// The server checks the amount: each term in single precision, their sum in double.
double Karma(float s) {
    const float knee = Const("REBORN_REWARD_PAR4");
    double karma = Const("REBORN_REWARD_PAR1") +
                   Const("REBORN_REWARD_PAR2") * std::pow(std::min(knee, s), Const("REBORN_REWARD_PAR3"));
    if (knee < s)
        karma +=
            Const("REBORN_REWARD_PAR1_1") +
            Const("REBORN_REWARD_PAR2_1") * std::pow(s - Const("REBORN_REWARD_PAR4_1"), Const("REBORN_REWARD_PAR3_1"));
    return karma + s * Const("REBORN_REWARD_PAR0");
}

}  // namespace

double StageMode::RebornFormula(int stage) const {
    const auto s = static_cast<float>(stage + 1);
    if (!rules.followsMapRow || PlanetUtil::GetMapData(MapId()).SoulFormula() == 0) return Karma(s);
    return Karma(s * Const("REBORN_PLANET_REWARD_PAR1")) / Const("REBORN_PLANET_REWARD_PAR2");
}

BigInteger StageMode::RebornReward(int stage, bool isDoubleReward) {
    if (stage < 1) return 0;
    const Net::Stats deck = Global::Data::User().GetPlayerStats(static_cast<int>(Enum::DECK_SLOT::RETURN));
    return RebornFormula(stage) * (deck.Get(Enum::STATS::REBIRTH_REWARD) + 1) * (isDoubleReward ? 2 : 1);
}

BigInteger StageMode::RebornBaseReward(int stage) {
    return stage + 1 < Global::Notifier().RebornMinStage() ? BigInteger() : BigInteger(RebornFormula(stage));
}

void StageMode::AutoReturnReservation(int stage) {
    Data::User& user = Global::Data::User();
    const Data::ReturnReservation reserved = user.GetReturnReservation();
    if (!reserved.isReturnReservation || reserved.reservationStage >= stage || isReturnAsked) return;
    if (rules.followsMapRow && user.NowMax() + 1 < Global::Notifier().RebornMinStage()) return;

    const bool sent = Guard("StageMode.AutoReturnReservation", [&] {
        const BigInteger price = user.GetPrice(false, 0);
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
