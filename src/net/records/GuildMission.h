#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// A mission that the whole guild works on.
struct GuildMission : Core::Record {
    struct MemberInfo : Core::Record {
        std::string uuid;
        int contribution = 0;
        HAS_FIELDS;
    };

    int64_t index = 0;
    int dataIdx = 0;  // its table row
    int curProgress = 0;
    int state = 0;
    std::vector<Ref<MemberInfo>> memberInfo;
    HAS_FIELDS;
};

}  // namespace App::Net
