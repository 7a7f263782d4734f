#pragma once

#include "core/enums/GUILD_MEM_GRD.h"
#include "net/records/Guild.h"

// What a member of one grade may do with one of another. The master and the officers manage those below them; whoever
// the master raises to master takes over.
struct GuildRights {
    constexpr GuildRights(int own, int other) {
        using enum App::Enum::GUILD_MEM_GRD;
        raise = remove = own < other && own <= static_cast<int>(ADMIN);
        lower = raise && other < static_cast<int>(NORMAL);
    }

    bool raise, lower, remove;
};

namespace App::Data {

// The votes that replace a master who stays away: of all who have looked in meanwhile, but three at most.
int VotesForNewMaster(const Net::Guild& guild);

}  // namespace App::Data
