#pragma once

#include "core/enums/CONTENT_PRICE_TYPE.h"
#include "core/enums/SHOP_EVENT.h"

// Prices that rise with each purchase.
namespace App::UI::Prices {

constexpr int TICKETS_IN_A_BUNDLE = 10;

int Ladder(int first, int step, int highest, int bought);
int OfTicket(Enum::CONTENT_PRICE_TYPE kind, int boughtToday);
// The same where a running event may lower it.
int OfTicketOnSale(Enum::CONTENT_PRICE_TYPE kind, int boughtToday);
// What a running event makes of a price.
int UnderEvent(Enum::SHOP_EVENT kind, int item, int price);

}  // namespace App::UI::Prices
