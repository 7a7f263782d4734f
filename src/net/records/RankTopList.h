/*
 * Declares the replies that carry the top lists, one type per ranking. Each derives from a common
 * base with the reuse time and holds its lines as a vector of its own nested Summary. The line
 * types share no base beyond the record, so a field added to one does not appear in the others.
 * The matching field lists are in the .cpp and must be kept in step.
 */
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
    // Base of all five replies, so a list's expiry can be checked without knowing its kind.
    struct BaseAck : AckBase {
        int64_t ttl = 0;  // server second until which the list may be reused
        HAS_FIELDS;
        HAS_HEIRS(BaseAck);
    };

    struct PvPAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            std::string nick;
            int level = 0;
            int stageRank = 0;
            int sealId = 0;
            std::string guildName;
            // Nothing is created for it here, unlike the numbers beside it, which start at 0; test
            // it before reading the emblem.
            Ref<Guild::Emblem> guildEmblem;
            int points = 0;
            int win = 0;
            int lose = 0;
            int tie = 0;
            HAS_FIELDS;
        };

        std::vector<Ref<Summary>> ranker;
        int mine = 0;
        HAS_FIELDS;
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
            HAS_FIELDS;
        };

        std::vector<Ref<Summary>> ranker;
        int mine = 0;
        // Belongs to the reply as a whole; each line has a candy map of its own.
        StringMap<int> candy;
        HAS_FIELDS;
    };

    struct CandyGuildAck : BaseAck {
        // A line stands for a guild rather than a player, hence `gid` and `joinNum` and no `nick`.
        struct Summary : Core::Record {
            int ranking = 0;
            int64_t gid = 0;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            int joinNum = 0;
            StringMap<int> candy;
            HAS_FIELDS;
        };

        std::vector<Ref<Summary>> ranker;
        int mine = 0;
        StringMap<int> candy;
        HAS_FIELDS;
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
            HAS_FIELDS;
        };

        std::vector<Ref<Summary>> ranker;
        HAS_FIELDS;
    };

    struct KingdomAck : BaseAck {
        struct Summary : Core::Record {
            int ranking = 0;
            int stageNo = 0;
            std::string nick;
            int level = 0;
            // Text, unlike the numeric scores in the other lists, so it must be converted before
            // any arithmetic.
            std::string karma;
            std::string guildName;
            Ref<Guild::Emblem> guildEmblem;
            HAS_FIELDS;
        };

        std::vector<Ref<Summary>> ranker;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
