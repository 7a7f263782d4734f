#pragma once

#include <string>

// The nearest thing ahead on the map being played, with its stage: who joins or can be hired there, the way home, or a
// present of the long road. Empty when there is none.
std::string NextGoalText(int stage);
