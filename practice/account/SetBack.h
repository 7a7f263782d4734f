#pragma once

#include "practice/account/Player.h"

namespace Practice {

// For a clock that was ahead when the account was last seen, at `lastSeen`: tickets, errands, sleep and whatever else
// counts from a moment would stand still until that moment comes.
void SetBack(Player& player, int64_t lastSeen);

}  // namespace Practice
