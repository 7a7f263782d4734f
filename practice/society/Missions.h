#pragma once

#include "practice/account/Player.h"

namespace Practice::Missions {

// For whoever has no guild any more: the parties that are out come home, and what they have found comes by mail.
void CallHome(Player& player);

}  // namespace Practice::Missions
