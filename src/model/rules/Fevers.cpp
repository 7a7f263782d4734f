/*
 * Decides from the user's purchase history which paid boosts are in force. EndOf picks the latest
 * end among the purchases that bring a fever and still count, and IsRunning and HasRunOut compare
 * it with local time. RunningPackage instead judges a single purchase by its own date and looks up
 * its period row, and HasSpeedPackage asks that of the whole history.
 */
#include "model/rules/Fevers.h"

#include "core/enums/IAP_STATE.h"
#include "core/enums/SALE_TYPE.h"
#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"

namespace App::Data {

using Enum::IAP_STATE;

namespace {

constexpr int GOLD_FEVER_PACKAGES[] = {132, 66, 67, 68, 81};

// Until when the fever was bought. The date of a period package is that of its end.
std::optional<LocalTime> EndOf(Fever fever) {
    // Stays empty until a purchase matches, which tells "not bought" from "run out". Ends do not
    // add up: packages ending on day 5 and day 12 give day 12.
    std::optional<LocalTime> end;
    for (const auto& [key, purchase] : Global::Data::User().IAPHistory())
        if (purchase && Brings(purchase->ProuctId(), fever) && CountsAsBought(*purchase))
            end = std::max(end.value_or(purchase->Date()), purchase->Date());
    return end;
}

}  // namespace

bool CountsAsBought(const Net::IAP& purchase) {
    const auto product = Table::Reader().Billing.Find(purchase.ProuctId());
    if (!product) return false;
    if (product.SaleType() != Enum::SALE_TYPE::SALE_WINDOW) return true;
    const auto start = LocalTime::TryParse(product.SaleStart()), end = LocalTime::TryParse(product.SaleEnd());
    // Without a readable window the purchase does not count, even when its state is VERIFIED,
    // because this test comes first.
    if (!start || !end) return false;
    // The window includes its start and excludes its end.
    const bool inWindow = *start <= purchase.Date() && purchase.Date() < *end;
    return purchase.State() == IAP_STATE::VERIFIED || inWindow;
}

bool Brings(int product, Fever fever) {
    return fever == Fever::MINE ? product == MINE_FEVER : std::ranges::count(GOLD_FEVER_PACKAGES, product) > 0;
}

bool IsRunning(Fever fever) {
    const auto end = EndOf(fever);
    // The end itself still belongs to the period; RunningPackage draws the same line.
    return end && *end >= Global::Utils().ToLocalTime();
}

bool HasRunOut(Fever fever) {
    // A fever that was not bought has neither run out nor is it running.
    return EndOf(fever) && !IsRunning(fever);
}

const TBL::Data::CBilling* RunningPackage(const Net::IAP& purchase) {
    if (purchase.ProuctId() == MINE_FEVER) return nullptr;
    const bool isOver = purchase.Date() < Global::Utils().ToLocalTime();
    // The row belongs to the generated tables, so callers must not delete it. Null also means that
    // the product has no period row.
    return isOver ? nullptr : Table::GenData().PeriodIap.Find(purchase.ProuctId());
}

bool HasSpeedPackage() {
    return std::ranges::any_of(Global::Data::User().IAPHistory(),
                               [](const auto& entry) { return entry.second && RunningPackage(*entry.second); });
}

int64_t BonusEnd(int product) {
    const auto& user = Global::Data::User();
    // Any product other than MINE_FEVER gets the gold date.
    return product == MINE_FEVER ? user.MineBonusDate() : user.GoldFeverBonusDate();
}

}  // namespace App::Data
