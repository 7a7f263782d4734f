#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "net/operations/AssetApplyGold.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/DanceReward.h"
#include "net/records/Guild.h"
#include "net/records/JumpReward.h"
#include "net/records/LuckyCoin.h"
#include "net/records/RewardList.h"
#include "net/records/StageReward.h"
#include "net/records/TicketBase.h"

namespace App::Net {

struct CheckOffRewardAck : AckBase {
    Ref<OffRewards> rewards;
    int stageNo = 0;
    std::optional<StringMap<Ref<StageReward>>> stageReward;
    std::vector<Ref<Asset>> candyList;
    Ref<LuckyCoin> luckyCoin;
    HAS_FIELDS;
    HAS_HEIRS(CheckOffRewardAck);
};

// Not sent; its reply is the offline reward that other replies carry.
struct CheckOffReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_check_off_reward";
        Req() : ReqBase(Api) {}
    };

    using Ack = CheckOffRewardAck;
};

// Pays for a doubled offline reward.
struct DoubleOffReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_off_double_reward";
        explicit Req(const char* api = Api) : ReqBase(api) {}
    };

    struct Ack : CheckOffReward::Ack {
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// The same on a planet.
struct MapDoubleOffReward {
    struct Req : DoubleOffReward::Req {
        static constexpr const char* Api = "_map_off_double_reward";
        Req() : DoubleOffReward::Req(Api) {}
    };

    using Ack = DoubleOffReward::Ack;
};

// Reports the stage being loaded, with all that the server needs to go on while the player is away.
struct ScenarioBegin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_scenario_begin";
        explicit Req(const char* api = Api) : ReqBase(api) {}

        // A timed shop buff.
        struct BuffTime : Core::Record {
            int ttl = 0;  // seconds it still runs
            int coolTime = 0;
            float time = 0;  // seconds used since the last report
            HAS_FIELDS;
        };

        int reborn = 0;
        int stageNo = 0;
        std::string totalHp;
        std::string golds;                 // of one stage
        std::optional<std::string> quest;  // the helper's quest reward
        float coolTime = 0;                // of that quest
        float speed = 0;
        int playTime = 0;  // seconds since the stage before was loaded
        std::vector<int> slots;
        int maxLv = 0;                         // the highest playable stage
        OrderedMap<std::string, float> stats;  // by the name of a STATS
        StringMap<Ref<BuffTime>> buffs;        // by shop item
        StringMap<std::string> param;          // of the characters whose text changed
        int gainStone = 0;                     // since the last report
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::optional<StringMap<Ref<StageReward>>> stageReward;
        Ref<Asset> stone;
        Ref<Guild::Season> season;
        Ref<CheckOffReward::Ack> offs;  // after an absence
        Ref<LuckyCoin> luckyCoin;
        HAS_FIELDS;
    };
};

// The same on a planet.
struct MapBegin {
    struct Req : ScenarioBegin::Req {
        static constexpr const char* Api = "_map_begin";
        Req() : ScenarioBegin::Req(Api) {}
    };

    using Ack = ScenarioBegin::Ack;
};

// Decides which battles are reported: every one with a reward or a dance, and of the plain clears every n-th.
struct EndReportCounter {
    // `stageReward` is the entry of the stage, if it has one; `delay` is n.
    bool ShouldReport(bool won, bool dance, const Ref<StageReward>& stageReward, int delay);

    int count = 0;  // plain clears until the next report
};

// Reports the end of a battle.
struct ScenarioEnd {
    struct Req : ReqBase {
        static constexpr const char* Api = "_scenario_end";
        explicit Req(const char* api = Api) : ReqBase(api) {}

        int reborn = 0;
        int stageNo = 0;
        int bClear = 0;
        int bDance = 0;
        Ref<AssetApplyGold::Req> goldSync;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int boxID = 0;   // the rewards count only when it is not 0
        int isOpen = 0;  // 1: show them at the end of the stage
        Ref<Asset> candy;
        RewardList rewardList;
        Ref<LuckyCoin> luckyCoin;
        HAS_FIELDS;
    };

    static EndReportCounter& Counter();
};

// The same on a planet.
struct MapEnd {
    struct Req : ScenarioEnd::Req {
        static constexpr const char* Api = "_map_end";
        Req() : ScenarioEnd::Req(Api) {}
    };

    using Ack = ScenarioEnd::Ack;

    static EndReportCounter& Counter();
};

// Reports what the helper's dance yielded.
struct HelperDanceReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_helper_dance_reward";
        explicit Req(const char* api = Api) : ReqBase(api) {}

        std::string golds = "0";
        int asset = 0;
        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<DanceReward> daily;
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// The same on a planet.
struct MapHelperDanceReward {
    struct Req : HelperDanceReward::Req {
        static constexpr const char* Api = "_map_helper_dance_reward";
        Req() : HelperDanceReward::Req(Api) {}
    };

    using Ack = HelperDanceReward::Ack;
};

// Enters a map.
struct MapIn {
    struct Req : ReqBase {
        static constexpr const char* Api = "_map_in";
        Req() : ReqBase(Api) {}

        int mapID = 0;  // 1: the story map
        std::vector<int> joins;
        bool isUseFood = false;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<MapTicket> mapTicket;
        Ref<Account::Map> map;
        int stageNo = 0;
        Ref<JumpReward> rewards;
        std::optional<StringMap<Ref<StageReward>>> stageReward;
        Ref<Asset> remainDragonFood;
        HAS_FIELDS;
    };
};

// Buys one map ticket.
struct PlanetFuelBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_map_buy_ticket";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<MapTicket> ticket;
        Ref<Asset> remain;
        int64_t serverTime = 0;
        bool maximumBuyLimit = false;  // nothing was bought
        HAS_FIELDS;
    };
};

}  // namespace App::Net
