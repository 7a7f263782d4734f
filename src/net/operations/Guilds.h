#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/Guild.h"
#include "net/records/GuildMission.h"
#include "net/records/RewardList.h"
#include "net/records/SoloMission.h"

namespace App::Net {

// Searches for guilds, a page at a time.
struct GuildList {
    struct Item : Core::Record {
        int64_t gid = 0;
        std::string name;
        Ref<Guild::Emblem> emblem;
        int joinType = 0;
        std::string countryCode;
        int minLv = 0;
        int joinNum = 0;  // members
        int64_t points = 0;
        HAS_FIELDS;
    };

    using ItemList = std::vector<Ref<Item>>;

    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_list";
        Req() : ReqBase(Api) {}

        std::string name;
        int zoneId = 0;
        int pageNo = 0;  // from 1
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        ItemList iList;
        HAS_FIELDS;
    };
};

// Asks for the player's own guild.
struct GuildGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_get";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t version) : ReqBase(Api), version(version) {}

        int64_t version = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Guild> guild;
        std::string uuid;  // the player as a member
        int64_t version = 0;
        int bReward = 0;  // 1: the mimic reward was taken
        int64_t mimicGid = 0;
        int64_t impeach = 0;  // server second of the player's last vote
        HAS_FIELDS;
    };
};

// Asks for another guild.
struct GuildSummary {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_summary";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t gid) : ReqBase(Api), gid(gid) {}

        int64_t gid = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Guild> guild;
        HAS_FIELDS;
    };
};

// Founds a guild.
struct GuildOpen {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_open";
        Req() : ReqBase(Api) {}

        std::string name;
        int joinType = 0;
        int minLv = 0;
        Ref<Guild::Emblem> emblem = Make<Guild::Emblem>();
        std::string notice;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// Changes the guild's settings; what is none or -1 stays.
struct GuildInfoEdit {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_info_edit";
        Req() : ReqBase(Api) {}

        Ref<Guild::Emblem> emblem;
        std::optional<std::string> notice;
        int joinType = -1;
        int minLv = -1;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Applies to a guild.
struct GuildJoin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_join";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t gid) : ReqBase(Api), gid(gid) {}

        int64_t gid = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int grade = 0;  // NORMAL: joined at once, else waiting for approval
        HAS_FIELDS;
    };
};

// Leaves the guild.
struct GuildOut {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_out";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {};
};

// Approves, promotes or removes a member.
struct GuildMemEdit {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mem_edit";
        Req() : ReqBase(Api) {}

        int grade = 0;  // a GUILD_MEM_GRD
        std::string uuid;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Votes to replace the master.
struct GuildVote {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_vote";
        Req() : ReqBase(Api) {}

        int idx = 0;
        int value = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Asks for the guild's gold and a glance at its raid.
struct GuildInfoGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_info_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int grade = 0;                // of the running raid, 0 for none
        StringMap<std::string> boss;  // HP left
        int64_t openDate = 0;
        int openNum = 0;
        int64_t golds = 0;
        HAS_FIELDS;
    };
};

// Pushed when the player's membership changes.
struct GuildMemNotify {
    struct Ack : AckBase {
        int64_t gid = 0;
        int grade = 0;  // APPROVE or QUIT
        HAS_FIELDS;
    };
};

// Asks for the candy gathered this season.
struct GuildMimicCandy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mimic_candy";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        StringMap<int> candy;  // the guild's
        StringMap<int> join;   // the player's
        Ref<Guild::Season> season;
        HAS_FIELDS;
    };
};

// Asks how many members take part in the mimic.
struct GuildMimicJoins {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mimic_joins";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int count = 0;
        HAS_FIELDS;
    };
};

// Takes the season's mimic reward.
struct GuildMimicReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mimic_reward";
        Req() : ReqBase(Api) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        StringMap<int> gains;  // weapon id to count
        Ref<Asset> remain;
        int bestCandyRecord = 0;
        HAS_FIELDS;
    };
};

// Rings a golden bell.
struct GuildGoldenBell {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_golden_bell";
        Req() : ReqBase(Api) {}
        Req(int idx, int asset) : ReqBase(Api), idx(idx), asset(asset) {}

        int idx = 0;
        int asset = 0;  // guild gold or diamonds
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> remain;
        Ref<Guild::Bell> bell;
        std::vector<Ref<Asset>> candyList;
        HAS_FIELDS;
    };
};

// Chooses the goal of the ore challenge.
struct OreChallengeSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_ore_challenge_set";
        Req() : ReqBase(Api) {}

        int goalIndex = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Account::OreChallenge> oreChallenge;
        HAS_FIELDS;
    };
};

// Takes the reward of the guild's boxes. Not sent.
struct GuildBoxReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_box_reward";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        RewardList rewards;
        HAS_FIELDS;
    };
};

// Donates weapons.
struct GuildArmDonation {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_arm_donation";
        Req() : ReqBase(Api) {}

        int armIdx = 0;
        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int donation = 0;  // today's count
        int remain = 0;
        int64_t date = 0;
        Ref<Asset> stone;
        HAS_FIELDS;
    };
};

// Asks for the guild gold.
struct GuildGoldGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_gold_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int64_t golds = 0;
        HAS_FIELDS;
    };
};

// Asks what was bought in the guild shop.
struct GuildShopInfo {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_shop_info";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        struct Item : Core::Record {
            int idx = 0;
            int count = 0;
            HAS_FIELDS;
        };

        std::optional<std::vector<Ref<Item>>> shops;  // without it the known counts stay
        HAS_FIELDS;
    };
};

// Buys in the guild master's shop.
struct GuildShopBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_shop_buy";
        Req() : ReqBase(Api) {}

        int idx = 0;  // an ArmsShop row
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> golds;
        int dayLimit = 0;  // today's purchases of it
        HAS_FIELDS;
    };
};

// Asks what each member has contributed.
struct GuildContribution {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_contribution";
        Req() : ReqBase(Api) {}

        int prevIdx = 0;  // 0: this period, 1: the last
        int type = 0;     // 1: weekly, 2: daily
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        // Its values add up to the contribution.
        using Data = StringMap<int>;

        int season = 0;
        OrderedMap<std::string, Data> data;  // by member uuid
        HAS_FIELDS;
    };
};

// Asks for the guild's missions; the reply is also pushed.
struct GuildMissionList {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mission_list";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        std::vector<Ref<GuildMission>> guildMissionList;
        std::vector<Ref<SoloMission>> newMissionList;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
