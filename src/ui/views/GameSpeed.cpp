/*
 * Works out the speed in force from two sources, a shop buff and running period packages, and
 * tells how long it lasts. GetSpeed sets the fields from which SecondsLeft answers. Before its
 * first run `type` is 0, so GetTime returns 0, but that same call fills the fields for the next
 * one.
 */
#include "ui/views/GameSpeed.h"

#include "core/time/CUtils.h"
#include "model/rules/Fevers.h"
#include "model/rules/ShopTime.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"

namespace App::UI {

using Global::Data::User;

namespace {

// Rounds to a step before the key is made, so that float noise cannot miss the row: 1.4999 with
// 100 steps becomes 1.5.
std::string SpeedKey(double factor, double stepsInOne) {
    return Table::Ganerate::GameSpeedKey(std::nearbyint(factor * stepsInOne) / stepsInOne);
}

}  // namespace

GameSpeed::GameSpeed() : endDate(Global::Utils().ToLocalTime()) {}

int GameSpeed::GetSpeed() {
    const auto& speeds = Table::GenData().GameSpeed;
    diaBonus = false;
    speed = 1;
    if (const auto* bought = speeds.Find(SpeedKey(User().ShopBuff().Get(Enum::SHOP_BUFF::TIME_SCALE_UP), 100))) {
        type = FROM_SHOP;
        speed = bought->speed;
    }

    for (const auto& [productId, row] : Table::GenData().PeriodIap) {
        const Ref<Net::IAP> purchase = User().IAPHistory().GetOr(productId);
        if (!purchase || !App::Data::RunningPackage(*purchase)) continue;
        // A package wins a tie with the shop, so its end date counts; a faster shop buff stays in
        // force.
        if (const int level = speeds[SpeedKey(Table::Const("Game_Speed_2"), 10)].speed; speed <= level) {
            speed = level;
            type = FROM_PACKAGE;
            endDate = purchase->Date();
        }
        diaBonus = row.GoodsOption(1) >= 1;
    }
    return speed;
}

// Under a package, asking for the item that does not match the speed gives 0.
float GameSpeed::SecondsLeft(int t) const {
    const int itemInForce = speed == 3 ? TRIPLE_ITEM : DOUBLE_ITEM;
    if (type == FROM_PACKAGE) return t < 1 || t == itemInForce ? endDate - Global::Utils().ToLocalTime() : 0;
    const Ref<Net::Shop> item = User().Shops().GetOr(t < 1 ? itemInForce : t);
    return type == FROM_SHOP && item ? ShopTime::SecondsLeft(*item) : 0;
}

// Working the speed out anew at 0 lets another source take over once a boost has run out.
float GameSpeed::GetTime(int t) {
    if (const float seconds = SecondsLeft(t); seconds > 0) return seconds;
    GetSpeed();
    return 0;
}

bool GameSpeed::IsPeriodSpd() const {
    return App::Data::HasSpeedPackage();
}

}  // namespace App::UI
