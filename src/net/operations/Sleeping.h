#pragma once

#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/IAP.h"
#include "net/records/Sleep.h"
#include "net/records/TicketBase.h"

namespace App::Net {

// Asks how far the sleep may go and which stages yield boxes.
struct SleepGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_sleep_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int maxLv = 0;
        std::vector<Sleep::Rewards> rewards;  // the first holds the box stages
        HAS_FIELDS;
    };
};

// Falls asleep on a map.
struct SleepBegin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_sleep_begin";
        Req() : ReqBase(Api) {}
        explicit Req(int bImmediate) : ReqBase(Api), bImmediate(bImmediate) {}

        int bImmediate = 0;
        int mapID = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Sleep> sleep;
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// Wakes up and settles the sleep.
struct SleepEnd {
    struct Req : ReqBase {
        static constexpr const char* Api = "_sleep_end";
        Req() : ReqBase(Api) {}

        int useBonusCount = 0;
        int bTicket = 0;  // 1: goodnight tickets pay for the bonus
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Sleep> sleep;
        int reborn = 0;  // returns made meanwhile
        int stageNo = 0;
        Ref<Asset> karma = Make<Asset>();
        Ref<Asset> accum = Make<Asset>();
        Ref<Asset> remainTicket;
        std::vector<Ref<Asset>> remain;
        Ref<PvPTicket> ticket;
        StringMap<int> box;
        StringMap<int> candy;
        std::vector<Ref<IAP>> iaps;
        int mapID = 0;  // the map to load next
        Ref<Account::Map> map;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
