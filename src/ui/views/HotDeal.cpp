/*
 * Prices, buys and renews the weapon deal held in the account's record. Each method reads that
 * record afresh, because an answer from the server may replace it. Follow, called in each frame,
 * starts Renew when the time has run out.
 */
#include "ui/views/HotDeal.h"

#include "core/time/CUtils.h"
#include "engine/base/Time.h"
#include "model/rules/Purchases.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CHotDeal.h"
#include "ui/helpers/WeaponStats.h"

namespace App::UI {

using Global::Data::User;

int HotDeal::GetPrice() const {
    const auto row = Table::Reader().HotDeal.Find(User().HotDeal()->Idx());
    return row ? row.PricePerCount() : 0;
}

bool HotDeal::isCanBuy() const {
    return User().Assets()[Enum::ASSET::DIAMOND]->CheckCost(GetPrice());
}

// Returning weaponIdx means only that no refusal applied here; the purchase is settled later, in
// `take` or `refused`.
int HotDeal::BuyGoods(int weaponIdx, Action bought, Net::OnRefused refused) {
    const Net::HotDeal& deal = *User().HotDeal();
    if (weaponIdx != deal.Weapon()) return OTHER_WEAPON;
    if (deal.Buy() >= deal.Count()) return SOLD_OUT;
    if (!isCanBuy()) return TOO_POOR;

    const auto request = Make<Net::HotDealBuy::Req>();
    request->weapon = weaponIdx;
    // The account takes the answer first, so `bought` already sees the new state.
    const auto take = [bought = std::move(bought)](const Net::HotDealBuy::Ack& ack) {
        App::Data::Take(ack);
        bought();
    };
    Ask<Net::HotDealBuy>(request, take, std::move(refused), {.batched = true, .gate = &buying});
    return weaponIdx;
}

int64_t HotDeal::SecondsLeft() const {
    return std::max<int64_t>(0, User().HotDeal()->TTL() - Global::Utils().Secs());
}

void HotDeal::Renew() {
    constexpr double PAUSE = 5;
    // Set before asking, so that a lost answer also leads to another try after five seconds, not
    // in the next frame.
    nextRenewal = Time::Real() + PAUSE;
    const auto take = [](const Net::HotDealGet::Ack& ack) { App::Data::Take(ack); };
    Ask<Net::HotDealGet>(Make<Net::HotDealGet::Req>(), take, Net::SILENTLY,
                         {.batched = true, .mayGetLost = true, .gate = &renewing});
}

void HotDeal::Follow() {
    if (SecondsLeft() == 0 && Time::Real() >= nextRenewal) Renew();
}

StatsList HotDeal::GetWeaponStats(Enum::WEAPON_APPLY type) const {
    return Util::GetWeaponStats(type, User().HotDeal()->Weapon());
}

}  // namespace App::UI
