#pragma once

#include <optional>

#include "net/operations/Progress.h"
#include "tables/rows/CTutorial.h"

// The missions of the first steps, and how far the player is with them.
namespace App::Data::TutorialMissions {

// In the order in which they are listed.
enum class State { CLAIMABLE, OPEN, CLAIMED };

// None for a mission that waits for another one or for a return, or that belongs to another map.
std::optional<State> StateOf(TBL::Data::CTutorial mission);

// The progress on the map that the mission belongs to; over all maps for one that belongs to none.
struct Progress {
    int returns, stage;  // the best
};
Progress ProgressOf(TBL::Data::CTutorial mission);
bool IsOfPlayedMap(TBL::Data::CTutorial mission);
bool IsClaimed(int index);

void Take(int index, const Net::TutorialSet::Ack& ack);

}  // namespace App::Data::TutorialMissions
