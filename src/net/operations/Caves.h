#pragma once

#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Asset.h"
#include "net/records/CaveData.h"
#include "net/records/CaveRanking.h"
#include "net/records/RankingReward.h"
#include "net/records/RewardList.h"
#include "net/records/TicketBase.h"

namespace App::Net {

// Asks for the stored run and this period's bans.
struct CaveGetData {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_get_data";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<CCaveInfo> caveInfo;
        Ref<CaveRecord> record;
        std::vector<int> caveBanCharacter;
        Ref<RankingReward> rankingReward;
        HAS_FIELDS;
    };
};

// Starts a run; the reply brings its seed.
struct Caveinit {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_init";
        Req() : ReqBase(Api) {}

        Ref<CaveData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<CCaveInfo> caveInfo;
        HAS_FIELDS;
    };
};

// Saves the run.
struct CaveSaveData {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_save_data";
        Req() : ReqBase(Api) {}

        Ref<CaveData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Ends the run and takes its rewards.
struct CaveGetRewards {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_get_rewards";
        Req() : ReqBase(Api) {}

        Ref<CaveData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        RewardList rewardList;
        Ref<CaveTicket> remainTicket;
        bool isUseStoneBonusBooster = false;
        HAS_FIELDS;
    };
};

// Buys a booster for the next run, for an ad or for diamonds.
struct CaveBuyBooster {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_buy_booster";
        Req() : ReqBase(Api) {}

        int Idx = 0;
        bool isDiamond = false;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<int> booster;
        bool isDiamond = false;
        std::vector<Ref<Asset>> remainDiamond;
        HAS_FIELDS;
    };
};

// Buys at a goods stop.
struct CaveBuyGoods {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_buy_goods";
        Req() : ReqBase(Api) {}

        int Idx = 0;
        float distance = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<CCaveInfo::ShopBuyList> shopBuyList;
        std::vector<Ref<Asset>> remainDiamond;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Draws the lucky coins again.
struct CaveReDrawLuckyCoin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_redraw_luckycoin";
        Req() : ReqBase(Api) {}

        bool isDiamond = false;
        int luckyCoinToss = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remainDiamond;
        int luckyCoinAdCount = 0;
        HAS_FIELDS;
    };
};

// Asks for the player's line of this period and the last.
struct CaveRankingGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_ranking_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<CaveRanking> current;
        Ref<CaveRanking> previous;
        HAS_FIELDS;
    };
};

// Takes yesterday's rank reward.
struct CaveRankingReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cave_ranking_reward";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        RewardList rewardList;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
