#pragma once

#include <algorithm>
#include <string_view>

#include "net/operations/Missions.h"
#include "net/operations/Sleeping.h"
#include "net/operations/Stages.h"

namespace App::Net {

// Often the last tap before the game is put away: ApiTrans::SendAhead.
inline bool MayOvertake(std::string_view api) {
    constexpr std::string_view APIS[] = {SleepBegin::Req::Api, DoubleOffReward::Req::Api, MapDoubleOffReward::Req::Api,
                                         SoloMissionStart::Req::Api};
    return std::ranges::count(APIS, api) > 0;
}

// What players share goes on meanwhile.
inline bool ConcernsOthers(std::string_view api) {
    return api.starts_with("_guild_") || api.starts_with("_raid_") || api.starts_with("_pvp_");
}

}  // namespace App::Net
