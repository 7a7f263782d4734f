#include "practice/society/FormerRaids.h"

namespace Practice {

FIELDS_OF(FormerRaids, guilds);

void FormerRaids::Keep(Player& player, const GuildRaids& day) {
    std::vector<GuildRaids>& guilds = player.world.Page<FormerRaids>().guilds;
    std::erase_if(guilds, [&](const GuildRaids& other) { return other.gid == day.gid; });
    guilds.push_back(day);
}

GuildRaids* FormerRaids::Find(Player& player, int64_t gid, int64_t opened) {
    for (GuildRaids& day : player.world.Page<FormerRaids>().guilds)
        if (day.gid == gid && day.OpenedAt(opened)) return &day;
    return nullptr;
}

}  // namespace Practice
