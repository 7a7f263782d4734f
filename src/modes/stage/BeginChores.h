#pragma once

#include "net/records/Guild.h"

// What a begin reply is the occasion for, beside the stage itself.
namespace App::Game::BeginChores {

void RefreshMenuDots();
// Red dots, the buttons of quests and of the web event, and packages that have ended.
void RefreshMainScreen();

// Empties the candy when a new season has begun. True when the player is to be told of the season or its reward.
bool FollowGuildSeason(const Ref<Net::Guild::Season>& season, int forReborn);
// Tells of the pot after so many seconds.
void DelayEventAlarm(float timer);

}  // namespace App::Game::BeginChores
