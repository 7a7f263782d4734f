#pragma once

#include <string>

// The nearest thing ahead on the map being played, with its stage: who joins or can be hired there, the way home, or a
// present of the long road. The first return stays the goal until it is made, and any return is one for a beaten party.
std::string NextGoalText(int stage, bool isBeaten);
