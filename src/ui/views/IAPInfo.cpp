#include "ui/views/IAPInfo.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"

namespace App::UI {
namespace {

constexpr int SOLD_IN_A_WINDOW = 4;
constexpr int VERIFIED = 2, DELIVERED = 3;

bool Counts(const Net::IAP& entry, TBL::Data::CBilling product) {
    if (product.SaleType() != SOLD_IN_A_WINDOW) return true;
    const auto start = LocalTime::TryParse(product.SaleStart()), end = LocalTime::TryParse(product.SaleEnd());
    if (!start || !end) return false;
    return entry.State() == VERIFIED || (entry.State() == DELIVERED && *start <= entry.Date() && entry.Date() < *end);
}

}  // namespace

void IAPInfo::SetData() {
    for (const auto& [key, entry] : Global::Data::User().IAPHistory()) {
        if (!entry) continue;
        const auto product = Table::Reader().Billing.Find(entry->ProuctId());
        if (product && Counts(*entry, product)) Add(entry);
    }
}

}  // namespace App::UI
