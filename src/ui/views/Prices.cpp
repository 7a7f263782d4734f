/*
 * Works out ticket prices from a table row and the number already bought, and lets a running event
 * replace them.
 */
#include "ui/views/Prices.h"

#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace App::UI::Prices {

// With first 50, step 20 and highest 100, two bought give 90 and three give 100, not 110. The
// 64-bit product cannot overflow before the cap applies.
int Ladder(int first, int step, int highest, int bought) {
    return static_cast<int>(std::min<int64_t>(first + int64_t{bought} * step, highest));
}

int OfTicket(Enum::CONTENT_PRICE_TYPE kind, int boughtToday) {
    const auto row = Table::Reader().ContentPrice[static_cast<int>(kind)];
    return Ladder(row.Price(), row.PriceInc(), row.PriceMax(), boughtToday);
}

int OfTicketOnSale(Enum::CONTENT_PRICE_TYPE kind, int boughtToday) {
    return UnderEvent(Enum::SHOP_EVENT::TICKET, static_cast<int>(kind), OfTicket(kind, boughtToday));
}

int UnderEvent(Enum::SHOP_EVENT kind, int item, int price) {
    // 0 stands for no change.
    const int lowered = Global::Events() ? Global::Events()->GetPrice(kind, item, price) : 0;
    return lowered != 0 ? lowered : price;
}

}  // namespace App::UI::Prices
