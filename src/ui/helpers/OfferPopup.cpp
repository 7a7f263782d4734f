/*
 * Puts the necessary questions between a buy button and the purchase. ShowOfferPopup works out the
 * warning first, wraps it and the purchase into one action, and either runs that at once or hands
 * it to the product's detail screen. GetSpecialPackageItem separately picks the product to offer
 * to accounts in the present state.
 */
#include "ui/helpers/OfferPopup.h"

#include "engine/base/Text.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CBillingReward.h"
#include "tables/rows/CTable_billing_Warn.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"

namespace EventUtil {
namespace {

using TBL::Data::CBilling;

constexpr int GUILD_GIFT = 3;  // the warning that the whole guild gets something

// The question before a purchase; empty when there is nothing to warn of.
std::string WarningOf(int price, int productId) {
    // The first rule that applies decides: a paid product has no warning, a running one names its
    // end date, then comes the product's own row in the warning table, and last the guild gift.
    const auto product = Table::Reader().Billing.Find(productId);
    if (product && Util::IsPaid(product)) return {};
    if (const auto end = product ? Util::RunsUntil(product) : std::nullopt)
        return Text::Format(Util::UIText("UI_billing_warn_longer"), Util::DayText(*end));
    const auto textOf = [](int code) { return Text::Format("UI_billing_warn_0{0}", code); };
    if (const auto warning = Table::Reader().Table_billing_Warn.Find(productId)) return textOf(warning.Warncode());
    const auto rewards = Table::Reader().BillingReward.Values();
    // The guild's rewards are matched by price, not by product. A price of 0 is excluded, so that
    // it cannot match a reward row.
    const bool isGuild = price != 0 && std::ranges::any_of(rewards, [&](auto row) { return row.Price() == price; });
    return isGuild ? textOf(GUILD_GIFT) : "";
}

}  // namespace

void ShowOfferPopup(const Action& action, int price, int productId, int state, App::Enum::ShopItemType shopItemType) {
    // Copies everything it needs, because it may run long after this function has returned. The
    // warning is worked out now, not when the player presses buy.
    const Action decide = [=, warning = WarningOf(price, productId)] {
        if (warning.empty()) return action();
        Global::UI::Panel().ShowQuestion(warning, action);
    };
    if (state == 0) return decide();
    Global::UI::Panel().ShowPanel(App::UI::PackageOpening{.product = productId, .type = shopItemType, .buy = decide});
}

CBilling GetSpecialPackageItem() {
    const auto state = static_cast<int>(Global::Data::User().AccountState());
    // Pairs compare the series first and the place in it second: (2, 5) comes before (3, 1).
    const auto rank = [](const CBilling& row) { return std::pair(row.SeriesID(), row.SeriesSequence()); };
    CBilling first;
    for (const auto [id, row] : Table::Reader().Billing) {
        // Rows with condition 0 are skipped explicitly, so an account state of 0 never gets a
        // product from here.
        if (row.ConditionUserType() == 0 || row.ConditionUserType() != state) continue;
        if (!Util::CheckSalePeriod(row) || !Util::CheckSaleCondition(row) || !Util::CheckHistoryBuy(row)) continue;
        if (!first || rank(row) < rank(first)) first = row;
    }
    return first;
}

}  // namespace EventUtil
