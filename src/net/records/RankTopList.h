#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Guild.h"

namespace App::Net {

// The top lists, which the server publishes as files on the content server.
struct RankTopList {
    struct BaseAck : AckBase {
        int64_t ttl = 0;  // server second until which the list may be reused
        FIELDS(ttl);
    };

    struct PvPAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            std::string nick;
            int level = 0;
            int stageRank = 0;
            int sealId = 0;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            int points = 0;
            int win = 0;
            int lose = 0;
            int tie = 0;
            FIELDS(ranking, nick, level, stageRank, sealId, guildName, guildEmblem, points, win, lose, tie);
        };

        std::vector<Ref<Summary>> ranker;
        int mine = 0;
        FIELDS(ranker, mine);
    };

    struct CandyUserAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            std::string nick;
            int level = 0;
            int stageRank = 0;
            int sealId = 0;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            StringMap<int> candy;
            FIELDS(ranking, nick, level, stageRank, sealId, guildName, guildEmblem, candy);
        };

        std::vector<Ref<Summary>> ranker;
        int mine = 0;
        StringMap<int> candy;
        FIELDS(ranker, mine, candy);
    };

    struct CandyGuildAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            int64_t gid = 0;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            int joinNum = 0;
            StringMap<int> candy;
            FIELDS(ranking, gid, guildName, guildEmblem, joinNum, candy);
        };

        std::vector<Ref<Summary>> ranker;
        int mine = 0;
        StringMap<int> candy;
        FIELDS(ranker, mine, candy);
    };

    struct DailyStageAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            std::string nick;
            int sealId = 0;
            int level = 0;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            int maxLv = 0;
            int dailyReborn = 0;
            FIELDS(ranking, nick, sealId, level, guildName, guildEmblem, maxLv, dailyReborn);
        };

        std::vector<Ref<Summary>> ranker;
        FIELDS(ranker);
    };

    struct KingdomAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            int stageNo = 0;
            std::string nick;
            int level = 0;
            std::string karma;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            FIELDS(ranking, stageNo, nick, level, karma, guildName, guildEmblem);
        };

        std::vector<Ref<Summary>> ranker;
        FIELDS(ranker);
    };
};

}  // namespace App::Net
