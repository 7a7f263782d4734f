#pragma once

#include "net/records/Guild.h"

// What a begin reply is the occasion for, beside the stage itself.
namespace App::Game::BeginChores {

void RefreshMenuDots();
// Red dots, the web event's button, packages that have ended, and the quests of a new day.
void RefreshMainScreen();
// Only once a day: starts its counts anew and asks for its quests, which the screens then follow.
void BeginNewDay();

// Empties the candy once when a new season has begun. True when the player is to be told of the season or its reward.
bool FollowGuildSeason(const Ref<Net::Guild::Season>& season, int forReborn);
// Tells of the pot after so many seconds.
void DelayEventAlarm(float timer);

}  // namespace App::Game::BeginChores
