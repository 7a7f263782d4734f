#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Asset.h"
#include "net/records/Dungeon.h"
#include "net/records/Rage.h"
#include "net/records/TicketBase.h"

namespace App::Net {

// Reports the start of a level.
struct DungeonBegin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_begin";
        Req() : ReqBase(Api) {}

        struct BuffTime : Core::Record {
            float time = 0;
            int ttl = 0;
            int coolTime = 0;
            HAS_FIELDS;
        };

        int idx = 0;
        int stageNo = 0;  // the level's id
        int level = 0;
        std::vector<int> joins;
        StringMap<Ref<BuffTime>> buffs;  // by shop item
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::string gameKey;  // goes back with the clear
        HAS_FIELDS;
    };
};

// Reports a won level.
struct DungeonClear {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_clear";
        Req() : ReqBase(Api) {}

        std::string gameKey;
        int idx = 0;
        int clear = 0;     // the level won
        int bPerfect = 0;  // 1: nobody fell
        int next = 0;
        Ref<DungeonRage> rage = Make<DungeonRage>();
        HAS_FIELDS;

        // For the clear screen; does not travel.
        int NowLv() const { return nowLv; }
        void SetNowLv(int level) { nowLv = level; }

    private:
        int nowLv = 0;
    };

    struct Ack : AckBase {
        Ref<Dungeon> item;  // replaces the account's
        int boxID = 0;
        int arm = 0;
        int count = 0;  // of that weapon
        HAS_FIELDS;
    };
};

// Reports that the lobby was entered.
struct DungeonIn {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_in";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {};
};

// Sent only as DungeonLevelUp.
struct DungeonOpen {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_open";
        explicit Req(const char* api = Api) : ReqBase(api) {}

        int idx = 0;
        std::vector<int> joins;
        HAS_FIELDS;
        HAS_HEIRS(Req);
    };

    struct Ack : AckBase {
        Ref<Dungeon> dungeon;
        Ref<DungeonTicket> ticket;
        HAS_FIELDS;
    };
};

// Continues the chain at the next level.
struct DungeonLevelUp {
    struct Req : DungeonOpen::Req {
        static constexpr const char* Api = "_dungeon_level_up";
        Req() : DungeonOpen::Req(Api) {}

        int continueCnt = 0;
        HAS_FIELDS;
    };

    using Ack = DungeonOpen::Ack;
};

// Takes the rewards of the chain.
struct DungeonRewardGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_reward_get";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Dungeon> dungeon;
        Ref<Dungeon::ContinueReward> rewards;
        HAS_FIELDS;
    };
};

// Rolls the chain's rewards again.
struct DungeonResetReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_reset_reward";
        Req() : ReqBase(Api) {}

        int idx = 0;
        std::vector<int> locks;  // those to keep
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Dungeon::ContinueReward> rewards;
        HAS_FIELDS;
    };
};

// Starts a dungeon over.
struct DungeonReset {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_reset";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Dungeon> dungeon;
        HAS_FIELDS;
    };
};

// Buys dungeon keys.
struct DungeonTicketBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_dungeon_buy_ticket";
        Req() : ReqBase(Api) {}

        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<DungeonTicket> ticket;
        Ref<Asset> remain;
        int64_t serverTime = 0;
        bool maximumBuyLimit = false;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
