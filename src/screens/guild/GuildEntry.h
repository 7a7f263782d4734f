#pragma once

// To the guild's own screen; without a guild to the chat, where guilds are looked for and founded.
void EnterGuild();
// These open the guild's raid and its missions.
void EnterRaid();
void EnterMissions();
