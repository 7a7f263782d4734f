#pragma once

#include <string>

// The next goal in words. Before the way home opens: a lesson that is done, karma that can lift somebody, a place where
// the party has never been. Then the nearest thing ahead on the map being played, with its stage: who joins or can be
// hired there, the way home, a party level, or a present of the long road. The first return stays the goal until it is
// made, and so does one that brings a party level. A party that was beaten at `lostStage` (0: nowhere) is told of its
// rage there, and of the way home once that is spent.
std::string NextGoalText(int stage, int lostStage);
