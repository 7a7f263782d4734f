#pragma once

#include <algorithm>
#include <string_view>

#include "net/operations/Missions.h"
#include "net/operations/Sleeping.h"
#include "net/operations/Stages.h"

namespace App::Net {

// Often the last tap before the game is put away. It does not wait for the answers to others, but leaves at once, and
// again on its turn.
inline bool LeavesAtOnce(std::string_view api) {
    constexpr std::string_view APIS[] = {SleepBegin::Req::Api, DoubleOffReward::Req::Api, MapDoubleOffReward::Req::Api,
                                         SoloMissionStart::Req::Api};
    return std::ranges::count(APIS, api) > 0;
}

}  // namespace App::Net
