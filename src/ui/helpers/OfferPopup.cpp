#include "ui/helpers/OfferPopup.h"

#include "engine/base/Text.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CBillingReward.h"
#include "tables/rows/CTable_billing_Warn.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"

namespace EventUtil {
namespace {

using TBL::Data::CBilling;

constexpr int GUILD_GIFT = 3;  // the warning that the whole guild gets something

int WarningOf(int price, int productId) {
    if (const auto product = Table::Reader().Billing.Find(productId); product && Util::IsPaid(product)) return 0;
    if (const auto warning = Table::Reader().Table_billing_Warn.Find(productId)) return warning.Warncode();
    const auto rewards = Table::Reader().BillingReward.Values();
    const bool isGuild = price != 0 && std::ranges::any_of(rewards, [&](auto row) { return row.Price() == price; });
    return isGuild ? GUILD_GIFT : 0;
}

}  // namespace

void ShowOfferPopup(const Action& action, int price, int productId, int state, App::Enum::ShopItemType shopItemType) {
    const Action decide = [=, warning = WarningOf(price, productId)] {
        if (warning == 0) return action();
        Global::UI::Panel().ShowQuestion(Text::Format("UI_billing_warn_0{0}", warning), action);
    };
    if (state == 0) return decide();
    Global::UI::Panel().ShowPanel(App::UI::PackageOpening{.product = productId, .type = shopItemType, .buy = decide});
}

CBilling GetSpecialPackageItem() {
    const auto state = static_cast<int>(Global::Data::User().AccountState());
    const auto rank = [](const CBilling& row) { return std::pair(row.SeriesID(), row.SeriesSequence()); };
    CBilling first;
    for (const auto [id, row] : Table::Reader().Billing) {
        if (row.ConditionUserType() == 0 || row.ConditionUserType() != state) continue;
        if (!Util::CheckSalePeriod(row) || !Util::CheckSaleCondition(row) || !Util::CheckHistoryBuy(row)) continue;
        if (!first || rank(row) < rank(first)) first = row;
    }
    return first;
}

}  // namespace EventUtil
