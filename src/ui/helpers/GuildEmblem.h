#pragma once

#include <string>

#include "net/records/Guild.h"

class Sprite;

// How every screen shows a guild: its arms, who may join it and from which party level.
namespace Util {

// Of the rows of GuildIcon.
inline constexpr int FIRST_FLAG = 1001, FIRST_PATTERN = 2001, FIRST_MARK = 3001;

// A pattern on a flag, with a mark on it. Some flags tint their pattern. What the tables lack is drawn as the first of
// its kind.
void ShowGuildEmblem(const App::Net::Guild::Emblem& emblem, const Ref<Sprite>& flag, const Ref<Sprite>& pattern,
                     const Ref<Sprite>& mark);

// By a GUILD_JOIN_TYPE and the guild's country; empty for an unknown type.
std::string GuildJoinTypeText(int joinType, const std::string& countryCode);
std::string GuildMinLevelText(int minLv);

}  // namespace Util
