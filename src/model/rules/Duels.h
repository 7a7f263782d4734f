#pragma once

#include "net/operations/PvPMatches.h"

// The rules of duels, and what the replies about them change in the account.
namespace App::Data {

// The last minutes of the day's league, in which nobody duels.
bool AreDuelsCounted();

// Tickets bought today, by which the price of the next one climbs. They count once a ticket has grown today.
int DuelTicketsBought(Net::TicketBase& ticket);

void Take(const Net::PvPGameEnd::Ack& ack);

}  // namespace App::Data
