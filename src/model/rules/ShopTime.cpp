/*
 * Turns a shop item's times into seconds left, with the kind from the shop table deciding whether
 * the server's clock is subtracted.
 */
#include "model/rules/ShopTime.h"

#include "core/enums/SHOP_BUFF.h"
#include "core/time/CUtils.h"
#include "tables/Tables.h"
#include "tables/rows/CShop.h"

namespace App::ShopTime {

bool EndsByClock(const Net::Shop& item) {
    using enum Enum::SHOP_BUFF;
    const auto row = Table::Reader().Shop.Find(item.Index());
    if (!row) return false;
    const auto kind = static_cast<Enum::SHOP_BUFF>(row.Type());
    return kind == GOLD_BUY || kind == AUTO_LEVEL_UP || kind == REBORN_TICKET;
}

double SecondsLeft(const Net::Shop& item) {
    return EndsByClock(item) ? CoolDownLeft(item) : std::max(item.TTL(), 0.0f);
}

double CoolDownLeft(const Net::Shop& item) {
    // A CoolTime of 1000 at second 940 leaves 60 for a clock item; for others it is already the
    // remainder.
    return std::max(item.CoolTime() - (EndsByClock(item) ? Global::Utils().Secs() : 0), 0.0);
}

}  // namespace App::ShopTime
