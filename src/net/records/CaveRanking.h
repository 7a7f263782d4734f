#pragma once

#include <string>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/AckBase.h"
#include "net/records/CaveData.h"
#include "net/records/Guild.h"

namespace App::Net {

// One line of the cave ranking.
struct CaveRanking : Core::Record {
    struct Context : Core::Record {
        std::string nick;
        int sealId = 0;
        int partyLv = 0;
        std::string guildName;
        Ref<Guild::Emblem> emblem;
        float distance = 0;
        int playTime = 0;
        std::vector<Ref<CaveMember>> pcList;
        HAS_FIELDS;
    };

    int ranking = 0;
    float score = 0;  // the distance
    Ref<Context> context;
    HAS_FIELDS;
};

// The top-list file of the cave.
struct CaveRankingAck : AckBase {
    int entryCount = 0;
    std::vector<Ref<CaveRanking>> ranker;
    HAS_FIELDS;
};

}  // namespace App::Net
