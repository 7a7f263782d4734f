#pragma once

#include <functional>
#include <string>

#include "net/connection/Ask.h"
#include "net/operations/PvPMatches.h"
#include "net/operations/Rankings.h"

// The rules of duels, and what the replies about them change in the account.
namespace App::Data {

// The last minutes of the day's league, in which nobody duels.
bool AreDuelsCounted();

// Whether the player has ever duelled on this device. The account keeps but the day's results.
bool HasDuelled();

// Tickets bought today, by which the price of the next one climbs. They count once a ticket has grown today.
int DuelTicketsBought(Net::TicketBase& ticket);

// The league of a party level; 0 where there is none yet.
int LeagueAt(int partyLevel);
// Empty for a league that the tables lack.
std::string LeagueName(int league);

// The player's place in the league.
struct DuelRank : Net::OwnPlace<Net::RankDataGet::PvPAck> {
    static Ref<Req> Request() { return Make<Req>(1); }
};

// Tells the server how a duel ended, and is sure to (UntoldFights).
void ReportDuel(const Ref<Net::PvPGameEnd::Req>& report, std::function<void(const Net::PvPGameEnd::Ack&)> taken,
                Net::OnRefused refused, const Net::AskOptions& options = {.covered = true});

}  // namespace App::Data
