#include "ui/helpers/Sales.h"

#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CTable_billing_Warn.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/views/Data.h"
#include "ui/views/IAPInfo.h"

namespace Util {
namespace {

constexpr int PAID_NOT_DELIVERED = 2;
enum SalePeriod { NEVER = 0, WHILE_ALLOWED = 1, IN_A_WINDOW = 2 };

bool IsWithinLimit(const TBL::Data::CBilling& product) {
    const int used = Global::Data::User().GetIAPLimit(product.ConditionGroup());
    return used + product.ConditionCount() <= product.ConditionLimit();
}

bool IsWithinWindow(const TBL::Data::CBilling& product) {
    const auto start = LocalTime::TryParse(product.SaleStart()), end = LocalTime::TryParse(product.SaleEnd());
    const LocalTime now = Global::Utils().ToLocalTime();
    return start && end && *start <= now && now <= *end;
}

}  // namespace

bool CheckSalePeriod(const TBL::Data::CBilling& product) {
    const Ref<App::Net::IAP> bought = Global::UI::Data().IAPInfo().GetOr(product.ProductID());
    if (bought && bought->State() == PAID_NOT_DELIVERED) return true;
    switch (product.Saleperiod()) {
        case NEVER: return false;
        case WHILE_ALLOWED: return IsWithinLimit(product);
        case IN_A_WINDOW: return IsWithinWindow(product) && IsWithinLimit(product);
        default: return true;
    }
}

void WarnBeforePurchase(int productId, Action buy) {
    const auto warning = Table::Reader().Table_billing_Warn.Find(productId);
    if (!warning) return buy();
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::CONFRIM_PANEL,
                                  {"UI_ETC_140", Text::Format("UI_billing_warn_0{0}", warning.Warncode()),
                                   App::UI::CONFIRM_TYPE::NORMAL_TYPE, buy});
}

}  // namespace Util
