#pragma once

#include "practice/society/Raids.h"

namespace Practice {

// Each guild's last days with a raid, for the fights that are heard of only later; a page of the world's notebook.
struct FormerRaids {
    static constexpr const char* PAGE = "former_raids";

    std::vector<GuildRaids> guilds;  // one for each of their days, the oldest first
    HAS_FIELDS;

    static void Keep(Player& player, const GuildRaids& day);
    // None when no raid of that day was opened then.
    static GuildRaids* Find(Player& player, int64_t gid, int64_t opened);
    // Whether the guild has fought in that grade lately and not beaten anybody.
    static bool WasTooHard(const Player& player, int64_t gid, int grade);
};

}  // namespace Practice
