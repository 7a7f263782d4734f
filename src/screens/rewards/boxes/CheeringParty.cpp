/*
 * Fills the places beside a box with hero figures and animates them as a group. Gather settles who
 * stands where, and Cheer and Dance then walk the same list, so they rely on the party being no
 * longer than the row of places.
 */
#include "screens/rewards/boxes/CheeringParty.h"

#include "engine/motion/figure/Figure.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "screens/heroes/UnitFigure.h"
#include "tables/Tables.h"
#include "tables/rows/CAni.h"
#include "ui/views/Data.h"

DESCRIBE(CheeringParty) {
    FIELD(places);
}

void CheeringParty::Gather(int newHero) {
    party = Global::UI::Data().SortedPC();
    std::erase(party, newHero);
    if (const auto& helper = Global::Data::User().Helper()) party.push_back(helper->Idx());
    // The helper is last in the list and so the first to be cut: with five places, four heroes and
    // a helper all fit, but five heroes leave the helper out.
    party.resize(std::min(party.size(), places.size()));
    for (size_t i = 0; i < places.size(); ++i) {
        places[i]->GetNode()->SetActive(i < party.size());
        if (i < party.size()) places[i]->Show(party[i]);
    }
}

void CheeringParty::Cheer() {
    for (size_t i = 0; i < party.size(); ++i) places[i]->Body()->SetAnimation("warp", true);
}

// Twice round, then it is calm again.
void CheeringParty::Dance() {
    for (size_t i = 0; i < party.size(); ++i) {
        const TBL::Data::CAni moves = Table::Reader().Ani[party[i]];
        places[i]->Body()->Play(0, moves.Dance(), false);
        places[i]->Body()->Queue(0, moves.Dance(), false);
        places[i]->Body()->Queue(0, moves.Idle(), true);
    }
}
