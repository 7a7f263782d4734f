/*
 * Declares the messages for a player's progress: tutorials, nickname, seal, achievements, balances
 * and daily quests. Each operation pairs a Req, which passes its Api name to ReqBase, with an Ack
 * for the answer. Apart from the nickname and the quest list, the requests name their subject by a
 * single int. Both quest replies hold their quests in a map of the same type, so one routine can
 * take either.
 */
#pragma once

#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Achievement.h"
#include "net/records/Asset.h"
#include "net/records/DailyQuestInfo.h"
#include "net/records/RewardList.h"

namespace App::Net {

// Confirms a finished tutorial.
struct TutorialSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_tutorial_set";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int boxID = 0;  // granted when above 0
        HAS_FIELDS;
    };
};

// Changes the nickname.
struct NickUpdate {
    struct Req : ReqBase {
        static constexpr const char* Api = "_nick_update";
        Req() : ReqBase(Api) {}
        // Taken by value and moved, so a temporary string reaches the member without being copied.
        explicit Req(std::string nick) : ReqBase(Api), nick(std::move(nick)) {}

        std::string nick;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        // Several balances can come back here, unlike AssetGet::Ack, which holds one.
        std::vector<Ref<Asset>> remain;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Changes the profile seal.
struct MySealUpdate {
    struct Req : ReqBase {
        static constexpr const char* Api = "_myseal_update";
        Req() : ReqBase(Api) {}
        explicit Req(int sealIndex) : ReqBase(Api), sealIndex(sealIndex) {}

        int sealIndex = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int currentSeal = 0;
        HAS_FIELDS;
    };
};

// Takes an achievement's next reward.
struct AchieveReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_achieve_reward";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        RewardList rewards;
        Ref<Achievement> achieve;
        HAS_FIELDS;
    };
};

// Asks for one balance.
struct AssetGet {
    struct Req : ReqBase {
        // The Api name puts the verb first, unlike the type name; search for this string and not
        // for _asset_get.
        static constexpr const char* Api = "_get_asset";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> asset;
        HAS_FIELDS;
    };
};

// Asks for today's quests.
struct DailyQuestList {
    struct Req : ReqBase {
        static constexpr const char* Api = "_daily_quest_list";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        StringMap<Ref<DailyQuestInfo>> dailyQuestList;
        HAS_FIELDS;
    };
};

// Takes a daily quest's reward.
struct DailyQuestReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_daily_quest_reward";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        RewardList rewardList;
        // The reply carries a quest map itself, so no separate DailyQuestList is needed to get
        // one.
        StringMap<Ref<DailyQuestInfo>> dailyQuestList;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
