#pragma once

#include <cstdint>
#include <vector>

#include "core/json/Record.h"
#include "net/records/RewardList.h"

namespace App::Net {

// A mission on offer or under way.
struct SoloMission : Core::Record {
    struct MissionInfo : Core::Record {
        int64_t begin = 0;
        std::vector<int> characters;
        float performancePerMin = 0;
        RewardList rewardList;
        HAS_FIELDS;
    };

    int64_t index = 0;
    int missionTableIndex = 0;
    int maximumCharacterParticipation = 0;
    int state = 0;  // a MissionState
    int worldPointIndex = 0;
    int characterIndex = 0;
    int charBonusTableIndex = 0;
    Ref<MissionInfo> missionInfo;  // once started
    HAS_FIELDS;
};

}  // namespace App::Net
