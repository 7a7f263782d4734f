/*
 * Keeps copies of guilds' raid days in the world's notebook, looks one up by its opening time, and
 * judges from them whether a grade was too hard.
 */
#include "practice/society/FormerRaids.h"

namespace Practice {

FIELDS_OF(FormerRaids, guilds);

void FormerRaids::Keep(Player& player, const GuildRaids& day) {
    constexpr int MOST_DAYS = 7;
    std::vector<GuildRaids>& days = player.world.Page<FormerRaids>().guilds;
    days.push_back(day);
    // New days go to the end, so the first match is the guild's oldest: its eighth day pushes out
    // its first, and other guilds keep theirs.
    if (std::ranges::count(days, day.gid, &GuildRaids::gid) > MOST_DAYS)
        days.erase(std::ranges::find(days, day.gid, &GuildRaids::gid));
}

GuildRaids* FormerRaids::Find(Player& player, int64_t gid, int64_t opened) {
    for (GuildRaids& day : player.world.Page<FormerRaids>().guilds)
        if (day.gid == gid && day.OpenedAt(opened)) return &day;
    return nullptr;
}

bool FormerRaids::WasTooHard(const Player& player, int64_t gid, int grade) {
    return std::ranges::any_of(player.world.Read<FormerRaids>().guilds, [=](const GuildRaids& day) {
        // A boss stands while its value is above 0; one beaten boss is enough to make the answer
        // false.
        const auto stands = [](const auto& boss) { return BigInteger(boss.second) > 0; };
        return day.gid == gid && day.raid->grade == grade && !day.raid->joins.empty() &&
               std::ranges::all_of(day.raid->boss, stands);
    });
}

}  // namespace Practice
