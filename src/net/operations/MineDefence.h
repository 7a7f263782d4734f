#pragma once

#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Asset.h"
#include "net/records/Mine.h"
#include "net/records/MineRanking.h"
#include "net/records/RankingReward.h"
#include "net/records/RewardList.h"
#include "net/records/TicketBase.h"

namespace App::Net {

// Asks for the stored run.
struct MineWaveGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_wave_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int revival = 0;
        int life = 0;
        Ref<MineData> data;
        Ref<RankingReward> rankingReward;
        HAS_FIELDS;
    };
};

// Starts a run.
struct MineIn {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_in";
        Req() : ReqBase(Api) {}

        Ref<MineData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int revival = 0;
        int life = 0;
        HAS_FIELDS;
    };
};

// Saves the run at a new wave.
struct MineWaveSave {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_wave_save";
        Req() : ReqBase(Api) {}

        int idx = 0;
        Ref<MineData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Uses an item slot.
struct MineUseItem {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_use_item";
        Req() : ReqBase(Api) {}

        int adCapsuleIdx = 0;
        Ref<MineData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int life = 0;
        int revival = 0;
        HAS_FIELDS;
    };
};

// The MineItem::idx of a slot without an item.
inline constexpr int EMPTY_SLOT = -100;

// Fills an item slot, for an ad or for diamonds.
struct MineObtainItem {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_obtain_item";
        Req() : ReqBase(Api) {}

        bool useDiamond = false;
        Ref<MineData> data;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remainDia;
        HAS_FIELDS;
    };
};

// Spends a life when the party falls.
struct MineUseLife {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_use_life";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int life = 0;
        HAS_FIELDS;
    };
};

// Revives a member.
struct MineCharacterRevival {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_character_revival";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int revival = 0;
        Ref<MineRevivalTicket> remainTicket;
        HAS_FIELDS;
    };
};

// Ends the run and takes its rewards.
struct MineReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_reward";
        Req() : ReqBase(Api) {}

        int idx = 0;  // the last wave
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        RewardList rewardList;
        Ref<MineTicket> remainTicket;
        HAS_FIELDS;
    };
};

// Takes the same rewards again for a ticket.
struct MineRewardByTicket {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_reward_by_ticket";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<MineTicket> remainTicket;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Asks for the player's line of this week and the last.
struct MineRankingGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_ranking_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<MineRanking> current;
        Ref<MineRanking> previous;
        HAS_FIELDS;
    };
};

// Takes yesterday's rank reward.
struct MinRankingReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "__mine_ranking_reward";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        RewardList rewardList;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
