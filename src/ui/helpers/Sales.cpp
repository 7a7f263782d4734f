/*
 * Decides whether a product may be offered to this player, from its sale window, purchase limits,
 * the player's progress and possessions, and the other members of its series. The checks read the
 * purchase records and the loaded player afresh on each call, so an answer can change with time or
 * after a purchase. A product that is paid but not delivered passes the period and history checks
 * early, so that it can still be collected. Smaller helpers tell about prices, running packages
 * and how units are obtained.
 */
#include "ui/helpers/Sales.h"

#include "core/enums/GOODS_TYPE.h"
#include "core/enums/IAP_STATE.h"
#include "core/enums/SALE_PERIOD.h"
#include "core/enums/SALE_TYPE.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/rules/Hiring.h"
#include "model/user/User.h"
#include "model/user/Zone.h"
#include "platform/sdk/IAPRecords.h"
#include "tables/Tables.h"
#include "tables/rows/CIAP.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/views/IAPInfo.h"
#include "ui/views/Unit.h"

namespace Util {
namespace {

using Global::Data::User;
using TBL::Data::CBilling;

constexpr int GOLD_FEVER_UPGRADE = 132;

Ref<App::Net::IAP> PurchaseOf(const CBilling& product) {
    return Global::UI::Data().IAPInfo().GetOr(product.ProductID());
}

bool IsWithinLimit(const CBilling& product) {
    const int used = User().GetIAPLimit(product.ConditionGroup());
    // Products with the same ConditionGroup share one counter. With a limit of 3 and a count of 1,
    // the purchase passes at 2 used and fails at 3.
    return used + product.ConditionCount() <= product.ConditionLimit();
}

bool IsWithinWindow(const CBilling& product) {
    // Both ends must be readable, otherwise the window counts as closed. The two end moments
    // themselves belong to it.
    const auto start = LocalTime::TryParse(product.SaleStart()), end = LocalTime::TryParse(product.SaleEnd());
    const LocalTime now = Global::Utils().ToLocalTime();
    return start && end && *start <= now && now <= *end;
}

// None for a unit that the tables lack.
std::optional<bool> IsOwned(int character) {
    const Ref<App::UI::Unit> view = Global::UI::Data().Unit().GetOr(character);
    return view ? std::optional(view->isHave) : std::nullopt;
}

bool IsSoldIn(const std::string& country, const std::string& countries) {
    // An empty list or "0" means sold everywhere; otherwise the country must equal one whole entry
    // between the commas.
    return countries.empty() || countries == "0" || std::ranges::count(Text::Split(countries, ','), country);
}

// The upgrade is for those whose plain package began in the last few days.
bool IsYoung(const CBilling& plain, LocalTime end, LocalTime now) {
    // A package of 30 days has 43200 minutes; with a limit of 3 days, 38880 remain. The end must
    // then lie more than 27 days ahead, so the package is less than 3 days old. A package no
    // longer than the limit never qualifies.
    const float minutes =
        static_cast<float>(plain.GoodsOption(0)) - Table::Const("GoldFever_Upgrade_Time_Limit") * 24 * 60;
    return minutes > 0 && end > now.AddMinutes(ToInt64(minutes));
}

}  // namespace

bool IsForSale(const CBilling& product) {
    // Being paid is not enough here: the sale condition and the series can still turn such a
    // product down.
    return CheckSalePeriod(product) && CheckSaleCondition(product) && CheckHistoryBuy(product) &&
           CheckUnionBuy(product);
}

bool IsPaid(const CBilling& product) {
    const auto purchase = User().IAPHistory().GetOr(product.ProductID());
    // Either the record says verified, or a receipt waiting in the restore list carries the same
    // market id.
    return (purchase && purchase->State() == App::Enum::IAP_STATE::VERIFIED) ||
           std::ranges::any_of(User().restoreList,
                               [&](const auto& receipt) { return receipt->product.marketPid == product.Google(); });
}

std::optional<LocalTime> RunsUntil(const CBilling& product) {
    const auto purchase = User().IAPHistory().GetOr(product.ProductID());
    // For these goods the date of the record is the end of the period, so a later date than now
    // means that it still runs.
    const bool isRunning =
        App::Enum::IsPeriod(product.GoodsType()) && purchase && purchase->Date() > Global::Utils().ToLocalTime();
    return isRunning ? std::optional(purchase->Date()) : std::nullopt;
}

std::string DayText(LocalTime day) {
    return Text::Format(UIText("UI_EVENT_TEXT_05"), day.ToString("yy"), day.ToString("MM"), day.ToString("dd"));
}

bool CheckSaleCondition(const CBilling& product) {
    // A 0 in the row makes no demand, so it passes whatever the player has reached.
    const auto isReached = [](int needed, int reached) { return !needed || reached >= needed; };
    // The defaults of this line and the next let a unit that the tables lack pass both ways: as
    // not owned where it is unwanted, as owned where it is needed.
    if (const int unwanted = product.ConditionNoneChar(); unwanted && IsOwned(unwanted).value_or(false)) return false;
    if (const int needed = product.ConditionChar(); needed && !IsOwned(needed).value_or(true)) return false;
    if (const int costume = product.ConditionNonCostume(); costume && Global::UI::Data().IsHaveGroupCostume(costume))
        return false;
    return isReached(product.ConditionAccLvMin(), User().PartyLv()) &&
           (!product.ConditionAccLvMax() || User().PartyLv() <= product.ConditionAccLvMax()) &&
           isReached(product.ConditionReborn(), User().ScenarioReborn()->count) &&
           isReached(product.ConditionStage(), User().ScenarioMaxLv()) &&
           product.ConditionExceptForZone() != GetGlobalZoneID() &&
           IsSoldIn(User().CountryCode(), product.ConditionExclusiveCountry());
}

bool CheckHistoryBuy(const CBilling& product) {
    // The limit matters only for a product that has a record, is not awaiting delivery and belongs
    // to a group above 0.
    return !PurchaseOf(product) || IsPaid(product) || product.ConditionGroup() <= 0 || IsWithinLimit(product);
}

bool CheckPrecedBuy(const CBilling& product) {
    // An empty series counts as over, and the return below then stops before it reaches front().
    // Otherwise a player who does not meet the condition of the first member is not held back by
    // the series.
    const auto series = Table::GenData().BillingSeries.GetOr(product.SeriesCondition());
    const bool isOver = std::ranges::none_of(
        series, [](const CBilling& member) { return CheckSalePeriod(member) && CheckHistoryBuy(member); });
    return isOver || !CheckSaleCondition(series.front());
}

bool CheckUnionBuy(const CBilling& product) {
    const bool isUpgrade = product.ProductID() == GOLD_FEVER_UPGRADE;
    // Outside such a series nothing competes, but the upgrade is refused, since it makes sense
    // only beside a running package.
    if (product.SaleType() != App::Enum::SALE_TYPE::ONE_MEMBER_AT_A_TIME) return !isUpgrade;
    const LocalTime now = Global::Utils().ToLocalTime();
    for (const CBilling& member : Table::GenData().BillingSeries.GetOr(product.SeriesID())) {
        const Ref<App::Net::IAP> purchase = PurchaseOf(member);
        // Members never bought or already run out are passed over; the first one still running
        // settles the answer.
        if (!purchase || purchase->Date() <= now) continue;
        // A running plain package opens the upgrade while it is young, unless the upgrade itself
        // is running. If the package is too old, the comparison of ids below refuses the upgrade.
        if (isUpgrade && member.GoodsOption(1) == 0) {
            if (const auto upgrade = PurchaseOf(product); upgrade && upgrade->Date() > now) return false;
            if (IsYoung(member, purchase->Date(), now)) return true;
        }
        return member.ProductID() == product.ProductID();
    }
    // Nothing in the series runs, so each ordinary member may be bought, while the upgrade has no
    // package to build on.
    return !isUpgrade;
}

bool HasUnit(int unit) {
    return User().CharacterInven().Contains(unit) || User().HelperInven().Contains(unit) ||
           User().battlePetMap.Contains(unit);
}

bool MayHire(int unit) {
    const auto row = Table::Reader().Character.Find(unit);
    return row && App::Data::MayBeHired(row, User().ScenarioReborn()->count, User().ScenarioMaxLv());
}

std::string HowToMeet(int hero) {
    // MayHire must come first: it is false for a hero without a row, which keeps the strict lookup
    // after it from being reached.
    const bool isForHire = MayHire(hero) && Table::Reader().Character[hero].PriceCash() > 0;
    return isForHire ? UIText("UI_FOR_HIRE") : Global::UI::Data().Unit()[hero]->Desc().HowToJoin();
}

std::string GetGoodsCountryPrice(int productId) {
    try {
        return Table::GenData().Iaps[User().Nation()][User().Market()][productId].Price();
    } catch (const std::exception& error) {
        // A failed lookup by nation, market or product is logged and shown as an unknown price
        // instead of breaking the screen.
        AppLogger::OnException(error);
        return "Unknown";
    }
}

bool CheckSalePeriod(const CBilling& product) {
    if (IsPaid(product)) return true;
    using enum App::Enum::SALE_PERIOD;
    switch (static_cast<App::Enum::SALE_PERIOD>(product.Saleperiod())) {
        case NEVER: return false;
        case ALWAYS: return IsWithinLimit(product);
        case IN_A_WINDOW: return IsWithinWindow(product) && IsWithinLimit(product);
        // Other periods have neither a window nor a limit to check here.
        default: return true;
    }
}

bool ComesBackNextMonth(const CBilling& product) {
    // With the period ALWAYS, a failed period check can only mean that the limit is used up and
    // nothing awaits delivery.
    return product.GoodsType() == App::Enum::GOODS_TYPE::DIAMONDS &&
           product.SaleType() == App::Enum::SALE_TYPE::MONTHLY &&
           product.Saleperiod() == App::Enum::SALE_PERIOD::ALWAYS && !CheckSalePeriod(product);
}

}  // namespace Util
