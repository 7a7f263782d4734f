#pragma once

#include <cstdint>
#include <vector>

#include "core/enums/ACCOUNT_STATE.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/EventMap.h"
#include "net/records/LimitCount.h"
#include "net/records/LuckyCoin.h"
#include "net/records/RewardList.h"

namespace App::Net {

// Asks for the running and announced events.
struct EventGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_event_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int version = 0;
        Ref<EventMap> events;
        HAS_FIELDS;
    };
};

// Asks for the player's part in the events.
struct EventJoin {
    struct Item : Core::Record {
        int idx = 0;
        int64_t date = 0;
        int64_t value = 0;  // progress, or the amount paid
        int state = 0;      // 2: the reward was taken
        HAS_FIELDS;
    };

    // The daily attendance with its slot machine.
    struct Attend : Core::Record {
        int group = 0;
        int dayNum = 0;
        std::vector<int> rewards;  // for each reel, the number that it stops on: how often the reward comes
        int isReward = 0;          // 1: today's rewards were taken
        int reset = 0;             // rolls repeated
        HAS_FIELDS;
    };

    struct Req : ReqBase {
        static constexpr const char* Api = "_event_join";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        std::vector<Ref<Item>> items;
        Ref<Attend> attend;
        Enum::ACCOUNT_STATE accountState{};
        bool accountStateRewarded = false;
        int64_t accountStateRewardKarma = 0;
        HAS_FIELDS;
    };
};

// Takes today's attendance reward.
struct AttendJoin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_attend_join";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        RewardList rewards;
        HAS_FIELDS;
    };
};

// Rolls the attendance reward again.
struct AttendReset {
    struct Req : ReqBase {
        static constexpr const char* Api = "_attend_reset";
        Req() : ReqBase(Api) {}

        bool useAds = false;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> remain;
        Ref<EventJoin::Attend> attend;
        Ref<LimitCount> limitCount;
        HAS_FIELDS;
    };
};

// Reports a social share.
struct FacebookPost {
    struct Req : ReqBase {
        static constexpr const char* Api = "_facebook_post";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<Asset> gain;
        Ref<Account::JoinItem> post;
        HAS_FIELDS;
    };
};

// Tosses the lucky coins.
struct UseLuckyCoin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_use_lucky_coin";
        Req() : ReqBase(Api) {}

        bool retry = false;  // a paid toss
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<LuckyCoin> luckyCoin;
        std::vector<Ref<Asset>> diamond;
        HAS_FIELDS;
    };
};

// Keeps the toss.
struct ConfirmLuckyCoin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_confirm_lucky_coin";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<LuckyCoin> luckyCoin;
        HAS_FIELDS;
    };
};

// Takes the reward of a start-dash step.
struct StartDashSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_start_dash_set";
        Req() : ReqBase(Api) {}

        int mapId = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int boxID = 0;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// The publisher's events. Not sent.
struct VrelEventList {
    struct Req : ReqBase {
        static constexpr const char* Api = "_vrel_event_list";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        struct VRELEvent : Core::Record {
            int idx = 0;
            int clearCheck = 0;
            HAS_FIELDS;
        };

        std::vector<Ref<VRELEvent>> eventList;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
