/*
 * Declares the requests and replies for playing through the capsule kingdom. KingdomGet fetches
 * the player's state, and KingdomBegin opens a fight and returns a gameKey. KingdomClear and
 * KingdomRetry both carry that key, so it has to be kept from the begin reply until the fight is
 * over. KingdomReset stands apart from the fight and needs no key.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Kingdom.h"
#include "net/records/LimitCount.h"
#include "net/records/RewardList.h"
#include "net/records/TicketBase.h"

namespace App::Net {

// Asks for the player's place in the capsule kingdom.
struct KingdomGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_kingdom_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<Kingdom> kingdom;
        int64_t seasonEndDatetime = 0;
        HAS_FIELDS;
    };
};

// Stands outside KingdomBegin, so other headers can forward-declare it, which C++ does not allow
// for a nested type.
struct KingdomBeginAck : AckBase {
    std::string gameKey;
    HAS_FIELDS;
};

// Starts the fight of a floor.
struct KingdomBegin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_kingdom_begin";
        Req() : ReqBase(Api) {}

        int idx = 0;
        std::vector<int> joins;
        HAS_FIELDS;
    };

    using Ack = KingdomBeginAck;
};

// Reports that the floor's boss fell.
struct KingdomClear {
    struct Req : ReqBase {
        static constexpr const char* Api = "_kingdom_clear";
        Req() : ReqBase(Api) {}

        std::string gameKey;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Kingdom> kingdom;
        RewardList rewards;
        HAS_FIELDS;
    };
};

// Rolls the capsules again.
struct KingdomReset {
    struct Req : ReqBase {
        static constexpr const char* Api = "_kingdom_reset";
        Req() : ReqBase(Api) {}

        bool useAds = false;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<KingdomReward>> next;
        Ref<DungeonTicket> dungeonTicket;
        Ref<LimitCount> limitCount;
        HAS_FIELDS;
    };
};

// Pays to continue a lost fight.
struct KingdomRetry {
    struct Req : ReqBase {
        static constexpr const char* Api = "_kingdom_retry";
        Req() : ReqBase(Api) {}

        std::string gameKey;
        int idx = 0;
        HAS_FIELDS;
    };

    // Brings no new gameKey, so the one from KingdomBegin is still the only key at hand for the
    // later clear.
    struct Ack : AckBase {
        Ref<DungeonTicket> dungeonTicket;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
