#include "core/enums/POPUP_STATE.h"
#include "core/links/Panels.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/Weapons.h"
#include "net/protocol/Result.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"

namespace App::Data {
namespace {

// Billing.SaleType: over which time a product's allowance is counted.
enum class SaleType { EVER = 1, DAILY = 2, MONTHLY = 3, SALE_WINDOW = 4, WEEKLY = 6 };

constexpr int MINE_FEVER = 562;
constexpr int GOLD_FEVER = 67;
constexpr int GOLD_FEVER_PACKAGES[] = {132, 66, 67, 68, 81};

// Sends one of the three requests of the transcendence draw, whose replies all carry the draw and the balances.
template <class Operation>
void SendTrans(const Ref<typename Operation::Req>& request, const User::OnRecv& cb,
               std::function<void(const typename Operation::Ack&)> applyRest = {}) {
    const auto onReply = [cb, applyRest](const std::string& result, const std::string& reply, const auto&) {
        try {
            if (result != Net::Result::SUCCESS) throw GameError(result);
            const auto ack = NJson::Decode<typename Operation::Ack>(reply);
            User& user = Global::Data::User();
            if (!user.Transcendence()) user.Transcendence() = Make<Net::Transcendence>();
            user.Transcendence()->Set(*ack->trans);
            user.Assets().ApplyRemain(ack->remain);
            if (applyRest) applyRest(*ack);
        } catch (const std::exception& error) {
            AppLogger::OnException(error);
            return cb(&error);
        }
        cb(nullptr);
    };
    ApiTrans::Inst().PushSync(request, onReply);
}

bool UsesAllowance(TBL::Data::CBilling product, LocalTime bought, LocalTime now) {
    const bool thisYear = bought.Year() == now.Year();
    switch (static_cast<SaleType>(product.SaleType())) {
        case SaleType::EVER: return true;
        case SaleType::DAILY: return Global::CUtils::IsEqualDate(bought, now);
        case SaleType::MONTHLY: return thisYear && bought.Month() == now.Month();
        case SaleType::WEEKLY: return thisYear && Global::CUtils::GetWeekNum(bought) == Global::CUtils::GetWeekNum(now);
        case SaleType::SALE_WINDOW: {
            const LocalTime start = LocalTime::Parse(product.SaleStart());
            const LocalTime end = LocalTime::Parse(product.SaleEnd());
            return start <= now && now <= end;
        }
    }
    return false;
}

// What was bought in an earlier sale window no longer counts, unless it is for good.
bool CountsAsBought(const Net::IAP& purchase) {
    constexpr int oneTimeGoods = 2, periodPackage = 3;
    const auto product = Table::Reader().Billing.Find(purchase.ProuctId());
    if (!product) return false;
    if (static_cast<SaleType>(product.SaleType()) != SaleType::SALE_WINDOW) return true;
    const auto start = LocalTime::TryParse(product.SaleStart()), end = LocalTime::TryParse(product.SaleEnd());
    if (!start || !end) return false;
    const bool inWindow = *start <= purchase.Date() && purchase.Date() < *end;
    return purchase.State() == oneTimeGoods || (purchase.State() == periodPackage && inWindow);
}

// One of the packages was bought and all of them have run out. The date of a period package is that of its end.
bool HaveRunOut(const Net::IAPMap& history, std::span<const int> packages, LocalTime now) {
    bool bought = false;
    for (const auto& [key, purchase] : history) {
        if (!std::ranges::count(packages, purchase->ProuctId()) || !CountsAsBought(*purchase)) continue;
        if (purchase->Date() >= now) return false;
        bought = true;
    }
    return bought;
}

}  // namespace

void User::WeaponTransGet(int reset, int useTicket, OnRecv cb) {
    SendTrans<Net::WeaponTransGet>(Make<Net::WeaponTransGet::Req>(reset, useTicket), cb);
}

void User::WeaponTransRefresh(OnRecv cb) {
    SendTrans<Net::WeaponTransRefresh>(Make<Net::WeaponTransRefresh::Req>(), cb);
}

void User::WeaponTransBuy(int idx, OnRecv cb) {
    SendTrans<Net::WeaponTransBuy>(Make<Net::WeaponTransBuy::Req>(idx), cb, [idx](const auto& ack) {
        Global::Data::User().WeaponInven()[idx]->SetGrade(ack.weapon->Grade());
    });
}

void User::Purchase(int produceId, Net::OnNetRecv onRecv) {
    const auto explain = [] {
        Core::Panels::Inst().Show(
            Enum::UI_PANEL::POPUP_PANEL,
            {Enum::POPUP_STATE::ERROR, Util::UIText("UI_ETC_140", ""), Util::UIText("UI_ETC_089", "")});
    };
    StoreLink::Inst().BuyGoods(produceId, [=](const std::string& result, const std::string& reply, const auto& req) {
        const bool explained = result == "__iap_already_receive" && Guard("User.Purchase", explain);
        if (!explained) onRecv(result, reply, req);
    });
}

void User::RemoveRestoreList(const std::string& marketPId) {
    const auto found = std::ranges::find_if(
        restoreList, [&](const auto& receipt) { return StoreLink::Inst().MarketPidOf(receipt) == marketPId; });
    if (found != restoreList.end()) restoreList.erase(found);
}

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
    const int64_t secs = Global::Utils().Secs();
    const LocalTime now = Global::CUtils::ToLocalTime(secs);
    if (productID == MINE_FEVER) return MineBonusDate() > secs && HaveRunOut(IAPHistory(), {&MINE_FEVER, 1}, now);
    return productID == GOLD_FEVER && GoldFeverBonusDate() > secs && HaveRunOut(IAPHistory(), GOLD_FEVER_PACKAGES, now);
}

}  // namespace App::Data
