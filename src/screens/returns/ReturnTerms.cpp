#include "screens/returns/ReturnTerms.h"

#include "battle/managers/Battle.h"
#include "model/rules/ReturnRules.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

namespace ReturnTerms {

bool IsPossible() {
    return Global::Data::User().NowMax() + 1 >= Global::Notifier().RebornMinStage();
}

int UsableCoupons() {
    App::Data::User& user = Global::Data::User();
    if (Table::Reader().MapData[user.CurrentPlayingMapId()].EXPCouponAble() != 1) return 0;
    return user.Assets()[App::Enum::ASSET::REBORN_KARMA_X10_BUFF_ITEM]->Value().IntValue();
}

BigInteger Karma(bool isDouble) {
    return Global::Manager::Battle().RebornReward(isDouble).Round() *
           (UsableCoupons() > 0 ? App::Data::COUPON_FACTOR : 1);
}

bool IsWarping() {
    return Global::Manager::Battle().Now()->State() == App::Enum::STAGE_STATE::JUMP;
}

std::string Short(const BigInteger& amount) {
    return amount.ToDisplay(false, true);
}

std::string Grouped(const BigInteger& amount) {
    return amount.ToString("n0");
}

}  // namespace ReturnTerms
