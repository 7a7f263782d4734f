/*
 * Sends the weapon draw's requests, starts store purchases and works out allowances and bonuses
 * from the account's data. Each draw reply passes through TakeDraw, which updates the shared user
 * before the caller's callback runs with null; TellError wraps the same callback for the other
 * outcome. The two queries at the end change nothing and measure stored dates against the present.
 */
#include "core/enums/SALE_TYPE.h"
#include "core/links/Panels.h"
#include "core/time/CUtils.h"
#include "model/rules/Fevers.h"
#include "model/user/Links.h"
#include "model/user/TellError.h"
#include "model/user/User.h"
#include "net/operations/Weapons.h"
#include "net/protocol/Result.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"

namespace App::Data {
namespace {

// The replies of the draw's three requests all carry the draw and the balances.
template <class Ack>
void TakeDraw(const Ack& ack) {
    User& user = Global::Data::User();
    // The first reply creates the object; later ones refill the same one.
    if (!user.Transcendence()) user.Transcendence() = Make<Net::Transcendence>();
    user.Transcendence()->Set(*ack.trans);
    user.Assets().ApplyRemain(ack.remain);
}

constexpr Net::AskOptions COVERED{.covered = true};

// Tells whether a purchase still counts against its product's limit at `now`. The year is compared
// along with the month, so May 2023 does not count in May 2024. An unlisted sale type uses up
// nothing.
bool UsesAllowance(TBL::Data::CBilling product, LocalTime bought, LocalTime now) {
    const bool thisYear = bought.Year() == now.Year();
    using enum Enum::SALE_TYPE;
    switch (static_cast<Enum::SALE_TYPE>(product.SaleType())) {
        case EVER: return true;
        case DAILY: return Global::CUtils::IsEqualDate(bought, now);
        case MONTHLY: return thisYear && bought.Month() == now.Month();
        case WEEKLY: return thisYear && Global::CUtils::GetWeekNum(bought) == Global::CUtils::GetWeekNum(now);
        case SALE_WINDOW: {
            const LocalTime start = LocalTime::Parse(product.SaleStart());
            const LocalTime end = LocalTime::Parse(product.SaleEnd());
            return start <= now && now <= end;
        }
        default: return false;
    }
}

}  // namespace

void User::WeaponTransGet(int reset, int useTicket, OnRecv cb) {
    const auto take = [cb](const Net::WeaponTransGet::Ack& ack) {
        TakeDraw(ack);
        cb(nullptr);
    };
    Ask<Net::WeaponTransGet>(Make<Net::WeaponTransGet::Req>(reset, useTicket), take, TellError(cb), COVERED);
}

void User::WeaponTransRefresh(OnRecv cb) {
    const auto take = [cb](const Net::WeaponTransRefresh::Ack& ack) {
        TakeDraw(ack);
        cb(nullptr);
    };
    Ask<Net::WeaponTransRefresh>(Make<Net::WeaponTransRefresh::Req>(), take, TellError(cb), COVERED);
}

void User::WeaponTransBuy(int idx, OnRecv cb) {
    const auto take = [idx, cb](const Net::WeaponTransBuy::Ack& ack) {
        TakeDraw(ack);
        // `idx` went out with the request and now picks the weapon that takes the new grade,
        // before the callback can read it.
        Global::Data::User().WeaponInven()[idx]->SetGrade(ack.weapon->Grade());
        cb(nullptr);
    };
    Ask<Net::WeaponTransBuy>(Make<Net::WeaponTransBuy::Req>(idx), take, TellError(cb), COVERED);
}

void User::Purchase(int produceId, Net::OnNetRecv onRecv) {
    const auto explain = [] { Core::Panels::Inst().ShowError(Util::UIText("UI_ETC_089", "")); };
    StoreLink::Inst().BuyGoods(produceId, [=](const std::string& result, const std::string& reply, const auto& req) {
        // For this one result the message replaces `onRecv`, so a caller must not rely on being
        // called back. If Guard returns false, `onRecv` gets the result after all.
        const bool explained = result == "__iap_already_receive" && Guard("User.Purchase", explain);
        if (!explained) onRecv(result, reply, req);
    });
}

void User::RemoveRestoreList(const std::string& marketPId) {
    const auto found = std::ranges::find_if(
        restoreList, [&](const auto& receipt) { return StoreLink::Inst().MarketPidOf(receipt) == marketPId; });
    // Erasing end() is undefined, so an unknown id must skip it. Of several matches just the first
    // goes.
    if (found != restoreList.end()) restoreList.erase(found);
}

// Returns what the group has used, not what is left. A Buy of 2 at ConditionCount 1 and a Buy of 1
// at 5 give 7.
int User::GetIAPLimit(int groupID) const {
    const LocalTime now = Global::Utils().ToLocalTime();
    int used = 0;
    for (const auto& [key, purchase] : IAPHistory()) {
        const auto product = Table::Reader().Billing.Find(purchase->ProuctId());
        if (purchase->Buy() == 0 || !product || product.ConditionGroup() != groupID) continue;
        if (UsesAllowance(product, purchase->Date(), now)) used += purchase->Buy() * product.ConditionCount();
    }
    return used;
}

bool User::IsPeriodBonusActive(int productID) const {
    const int64_t now = Global::Utils().Secs();
    if (productID == MINE_FEVER) return MineBonusDate() > now && HasRunOut(Fever::MINE);
    return productID == GOLD_FEVER && GoldFeverBonusDate() > now && HasRunOut(Fever::GOLD);
}

}  // namespace App::Data
