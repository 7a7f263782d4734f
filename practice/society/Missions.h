#pragma once

#include "practice/account/Player.h"

namespace Practice::Missions {

// For whoever has no guild any more: the parties that are out come home. What they have found comes by mail, and what
// they did for the guild's expedition counts.
void CallHome(Player& player, int64_t formerGuild);

}  // namespace Practice::Missions
