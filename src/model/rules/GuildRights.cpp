/*
 * Works out how many votes replace a guild's master from how recently the other members were seen.
 */
#include "model/rules/GuildRights.h"

#include "core/time/CUtils.h"
#include "core/time/LocalTime.h"
#include "tables/Tables.h"

int App::Data::VotesForNewMaster(const Net::Guild& guild) {
    const int64_t patience = Table::ConstInt("Guild_Master_Ban_Time") * LocalTime::secondsPerDay;
    const auto others = std::ranges::count_if(guild.joins, [&](const auto& member) {
        return member->grade != static_cast<int>(Enum::GUILD_MEM_GRD::MASTER) &&
               Global::Utils().Secs() - member->lastAccess < patience;
    });
    // At least one vote is needed even when nobody else was active. With a table limit of 3,
    // counts of 0, 2 and 9 give 1, 2 and 3.
    return std::clamp(static_cast<int>(others), 1, Table::ConstInt("Guild_Master_Ban_Need_Member"));
}
