/*
 * Works out what a return yields, how far ahead it can be planned and how it is requested. Nothing
 * is kept here: each answer is read from the user, battle or tables at the time of the call and
 * may differ at the next.
 */
#include "screens/returns/ReturnTerms.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "model/rules/MapRules.h"
#include "model/rules/ReturnRules.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"

namespace ReturnTerms {

bool IsPossible() {
    return Global::Notifier().IsWayHomeOpen();
}

int UsableCoupons() {
    App::Data::User& user = Global::Data::User();
    // On a map that takes no coupons the count is 0, whatever the player owns.
    if (Table::Reader().MapData[user.CurrentPlayingMapId()].EXPCouponAble() != 1) return 0;
    return user.Assets()[App::Enum::ASSET::REBORN_KARMA_X10_BUFF_ITEM]->Value().IntValue();
}

BigInteger Karma(bool isDouble) {
    // Rounding comes before the factor, so the coupon multiplies the rounded reward.
    return Global::Manager::Battle().RebornReward(isDouble).Round() *
           (UsableCoupons() > 0 ? App::Data::COUPON_FACTOR : 1);
}

std::string Question(bool isDouble, const BigInteger& price) {
    return Text::Format(Util::UIText(isDouble ? "UI_HOME_CONFIRM_DOUBLE" : "UI_HOME_CONFIRM"), Short(Karma(isDouble)),
                        Grouped(price));
}

// Behind a map's last stage no return would ever begin.
int LastToPlan() {
    const App::Data::User& user = Global::Data::User();
    // With a last stage of 300, a MaxLv of 280 gives 280 and a MaxLv of 500 gives 299.
    return std::min(user.MaxLv(), App::Data::MapRules::LastStage(user.CurrentPlayingMapId()) - 1);
}

bool HasWayToGo() {
    const App::Data::User& user = Global::Data::User();
    // Both tests are strict: with a limit of 299, a party that has cleared 298 can still plan, one
    // at 299 cannot.
    return std::max(user.Stage(), user.NowMax()) < user.MaxLv() && user.NowMax() < LastToPlan();
}

bool IsWarping() {
    return Global::Manager::Battle().Now()->State() == App::Enum::STAGE_STATE::JUMP;
}

void AskForReturn(bool isDouble, const BigInteger& agreedPrice, const App::Net::OnNetRecv& answered) {
    App::Data::User& user = Global::Data::User();
    // The player never offers more than was agreed: if 100 was agreed, a price now at 120 sends
    // 100 and one at 80 sends 80.
    const std::string price = std::min(user.GetPrice(false, 0), agreedPrice).ToNet();
    if (user.IsPlayingMap())
        user.GameRebornReqForPlanet(price, isDouble, answered, 0);
    else
        user.GameRebornReq(price, isDouble, answered, 0);
}

std::string Short(const BigInteger& amount) {
    return amount.ToDisplay(false, true);
}

std::string Grouped(const BigInteger& amount) {
    return amount.ToString("n0");
}

}  // namespace ReturnTerms
