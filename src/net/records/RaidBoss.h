#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// One guild raid.
struct RaidBoss : Core::Record {
    // One member's part in it.
    struct Join : Core::Record {
        std::string uuid;
        int boss = 0;
        int64_t lastJoin = 0;
        std::string damage;
        StringMap<int> joins;  // characters used in the main party
        StringMap<int> standBy;
        StringMap<std::string> damageDetail;  // by character
        int joinRaidNum = 0;
        HAS_FIELDS;
    };

    // A fight in progress.
    struct Battle : Core::Record {
        int bossId = 0;
        std::string nick;
        int64_t ttl = 0;  // server second at which it began
        HAS_FIELDS;
    };

    int grade = 0;
    int state = 0;  // 1: running, 3: ended
    int64_t openDate = 0;
    std::string opener;
    StringMap<std::string> boss;  // HP left, by boss id
    std::vector<Ref<Join>> joins;
    HAS_FIELDS;
};

}  // namespace App::Net
