/*
 * Edits a working copy of the PvP team and prices further tickets by how many were already bought.
 * The copy is empty until ClearTeam fills it from the account.
 */
#include "ui/views/PvP.h"

#include "model/rules/Duels.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "ui/views/Prices.h"

namespace App::UI {

void PvP::ClearTeam() {
    team = Global::Data::User().PvP()->team;
}

bool PvP::AddTeam(int charIdx) {
    if (std::ssize(team) >= Table::ConstInt("PvP_CharCount")) return false;
    team.push_back(charIdx);
    return true;
}

// The last member stays, whoever is named. Naming someone outside a larger team changes nothing
// and still gives true.
bool PvP::RemoveTeam(int charIdx) {
    if (team.size() == 1) return false;
    if (const auto member = std::ranges::find(team, charIdx); member != team.end()) team.erase(member);
    return true;
}

int PvP::BuyCount() const {
    return App::Data::DuelTicketsBought(*Global::Data::User().PvPTicket());
}

int PvP::ticketCost() const {
    return Prices::OfTicket(Enum::CONTENT_PRICE_TYPE::PVP, BuyCount());
}

// Each ticket has its own price: after 3 bought, the sum covers the counts 3 to 12.
int PvP::multibuyTicketCost() const {
    int sum = 0;
    for (int more = 0; more < Prices::TICKETS_IN_A_BUNDLE; ++more)
        sum += Prices::OfTicket(Enum::CONTENT_PRICE_TYPE::PVP, BuyCount() + more);
    return sum;
}

}  // namespace App::UI
