#pragma once

#include <vector>

namespace App::UI {

// The PvP team while it is being edited, and the prices of tickets.
class PvP {
public:
    std::vector<int>& SaveTeam() { return team; }
    void ClearTeam();  // back to the saved team
    // False when the team is full, or has one member left.
    bool AddTeam(int charIdx);
    bool RemoveTeam(int charIdx);

    int BuyCount() const;
    int ticketCost() const;
    int multibuyTicketCost() const;  // of ten

private:
    std::vector<int> team;
};

}  // namespace App::UI
