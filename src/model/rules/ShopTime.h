#pragma once

#include "net/records/Shop.h"

// The times of a bought shop item. Screens ask here and not the record, whose fields mean different things by kind.
namespace App::ShopTime {

// Gold, the automatic level-up and return tickets end at a second of the server's clock, which their CoolTime holds.
// The times of all other items are seconds that count down while the game runs.
bool EndsByClock(const Net::Shop& item);

// Until the item's effect ends, and until it can be bought again. Never below 0.
double SecondsLeft(const Net::Shop& item);
double CoolDownLeft(const Net::Shop& item);

}  // namespace App::ShopTime
