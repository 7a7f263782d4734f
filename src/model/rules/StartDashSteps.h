#pragma once

#include <vector>

#include "tables/rows/CStartDash.h"

// The presents at the goals of the road (table StartDash). Those of a map are fetched one after the other, each once
// its stage was reached and the party has been home since.
namespace App::Data::StartDashSteps {

enum class State {
    FETCHED,
    DUE,       // can be fetched
    ACHIEVED,  // waits for the one before
    REACHED,   // a return is missing
    AHEAD,
};

struct Step {
    TBL::Data::CStartDash row;
    State state;
};

// The steps of a map, in the order in which they are fetched.
std::vector<Step> Of(int mapId);
// The one to fetch next; the number of steps when there is none.
size_t NextOf(const std::vector<Step>& steps);
// Whether a step is left to fetch on any map.
bool IsAnyLeft();

// Meant for this account.
bool IsAdmitted(const TBL::Data::CStartDash& row);
// The step's stage was reached, and a return followed. Notes the number of returns when it is first seen reached.
bool IsAchieved(const TBL::Data::CStartDash& row);

}  // namespace App::Data::StartDashSteps
