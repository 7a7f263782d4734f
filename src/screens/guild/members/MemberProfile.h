#pragma once

#include "net/operations/GuildChat.h"
#include "net/records/Guild.h"

// Opens somebody's sheet (GuildUserInfoPanel). Whatever the tapped row shows by the time the server answers, the sheet
// is that of whom it showed at the tap.
void ShowMember(const Ref<App::Net::Guild::Join>& member);              // of the player's own guild
void ShowStranger(const Ref<App::Net::Guild::Join>& member);            // of another guild
void ShowApplicant(const Ref<App::Net::GuildChatList::Item>& request);  // the chat line that asks to be let in
