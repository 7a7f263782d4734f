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
        FIELDS(uuid, boss, lastJoin, damage, joins, standBy, damageDetail, joinRaidNum);
    };

    // A fight in progress.
    struct Battle : Core::Record {
        int bossId = 0;
        std::string nick;
        int64_t ttl = 0;  // server second at which it began
        FIELDS(bossId, nick, ttl);
    };

    int grade = 0;
    int state = 0;  // 1: running, 3: ended
    int64_t openDate = 0;
    std::string opener;
    StringMap<std::string> boss;  // HP left, by boss id
    std::vector<Ref<Join>> joins;
    FIELDS(grade, state, openDate, opener, boss, joins);
};

}  // namespace App::Net
