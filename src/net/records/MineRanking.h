#pragma once

#include <string>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/AckBase.h"
#include "net/records/Guild.h"
#include "net/records/Mine.h"

namespace App::Net {

// One line of the mine defence ranking.
struct MineRanking : Core::Record {
    struct Context : Core::Record {
        std::string nick;
        int sealId = 0;
        int idx = 0;  // the wave
        int partyLv = 0;
        int playTime = 0;
        std::string guildName;
        Ref<Guild::Emblem> emblem;
        std::vector<Ref<MineMember>> playList;
        std::vector<Ref<MineMember>> holdList;
        HAS_FIELDS;
    };

    int ranking = 0;
    int score = 0;  // the best wave
    Ref<Context> context;
    HAS_FIELDS;
};

// The top-list file of mine defence.
struct MineRankingAck : AckBase {
    int entryCount = 0;
    std::vector<Ref<MineRanking>> ranker;
    HAS_FIELDS;
};

}  // namespace App::Net
