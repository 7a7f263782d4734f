#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/CaveData.h"

namespace App::Net {

// Asks for the player's own rank. The reply depends on `rankType`.
struct RankDataGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_rank_data_get";
        Req() : ReqBase(Api) {}
        explicit Req(int rankType) : ReqBase(Api), rankType(rankType) {}

        // Answered with a PvPAck, a CandyAck or a MapStageAck.
        enum Type { DUELS_FOR_REWARD = 0, DUELS = 1, ORE_OF_PLAYERS = 2, ORE_OF_GUILDS = 3, STAGES = 4 };
        int rankType = DUELS_FOR_REWARD;
        HAS_FIELDS;
    };

    struct BaseAck : AckBase {
        int ranking = 0;
        HAS_FIELDS;
        HAS_HEIRS(BaseAck);
    };

    struct PvPAck : BaseAck {
        int league = 0;
        int group = 0;  // whose top list applies
        HAS_FIELDS;
    };

    struct Ranking : Core::Record {
        int ranking = 0;
        HAS_FIELDS;
    };

    struct CandyAck : BaseAck {
        StringMap<int> candy;
        Ref<Ranking> zone;
        Ref<Ranking> global;
        HAS_FIELDS;
    };

    struct KingdomAck : BaseAck {
        int stageNo = 0;
        int level = 0;
        HAS_FIELDS;
    };

    struct StageRankInfo : Core::Record {
        int mapID = 0;
        int ranking = 0;
        int maxStage = 0;
        int rebornCount = 0;
        int zoneID = 0;
        HAS_FIELDS;
    };

    struct MapStageAck : Core::Record {
        std::vector<Ref<StageRankInfo>> stageRankInfoList;
        HAS_FIELDS;
    };
};

// The same as an operation with one kind of reply:
//     Ask<OwnPlace<RankDataGet::MapStageAck>>(Make<RankDataGet::Req>(RankDataGet::Req::STAGES), take)
template <class Reply>
struct OwnPlace {
    using Req = RankDataGet::Req;
    using Ack = Reply;
};

// Asks for another player's profile.
struct UserSummary {
    // The progress on one map.
    struct info : Core::Record {
        int Reborn = 0;
        int MaxLv = 0;
        HAS_FIELDS;
    };

    struct Req : ReqBase {
        static constexpr const char* Api = "_user_summary";
        Req() : ReqBase(Api) {}

        std::string nick;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::string nick;
        int partyLv = 1;
        int sealId = 0;
        StringMap<std::string> assets;
        int64_t lastAccess = 0;
        OrderedMap<std::string, float> stats;  // by the name of a STATS
        StringMap<Ref<info>> infobyMap;
        Ref<CaveRecord> caveRecord;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
