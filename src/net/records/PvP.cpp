/*
 * Registers the PvP standing and copies it field by field, team included.
 */
#include "net/records/PvP.h"

namespace App::Net {

FIELDS_OF(PvP, league, team, points, win, lose, tie);

void PvP::Set(const PvP& other) {
    league = other.league;
    team = other.team;
    points = other.points;
    win = other.win;
    lose = other.lose;
    tie = other.tie;
}

}  // namespace App::Net
