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
        FIELDS(gid, name, emblem, joinType, countryCode, minLv, joinNum, points);
    };

    using ItemList = std::vector<Ref<Item>>;

    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_list";
        Req() : ReqBase(Api) {}

        std::string name;
        int zoneId = 0;
        int pageNo = 0;  // from 1
        FIELDS(name, zoneId, pageNo);
    };

    struct Ack : AckBase {
        ItemList iList;
        FIELDS(iList);
    };
};

// Asks for the player's own guild.
struct GuildGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_get";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t version) : ReqBase(Api), version(version) {}

        int64_t version = 0;
        FIELDS(version);
    };

    struct Ack : AckBase {
        Ref<Guild> guild;
        std::string uuid;  // the player as a member
        int64_t version = 0;
        int bReward = 0;  // 1: the mimic reward was taken
        int64_t mimicGid = 0;
        int64_t impeach = 0;  // server second of the player's last vote
        FIELDS(guild, uuid, version, bReward, mimicGid, impeach);
    };
};

// Asks for another guild.
struct GuildSummary {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_summary";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t gid) : ReqBase(Api), gid(gid) {}

        int64_t gid = 0;
        FIELDS(gid);
    };

    struct Ack : AckBase {
        Ref<Guild> guild;
        FIELDS(guild);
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
        FIELDS(name, joinType, minLv, emblem, notice);
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        FIELDS(remain);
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
        FIELDS(emblem, notice, joinType, minLv);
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
        FIELDS(gid);
    };

    struct Ack : AckBase {
        int grade = 0;  // NORMAL: joined at once, else waiting for approval
        FIELDS(grade);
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
        FIELDS(grade, uuid);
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
        FIELDS(idx, value);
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
        FIELDS(grade, boss, openDate, openNum, golds);
    };
};

// Pushed when the player's membership changes.
struct GuildMemNotify {
    struct Ack : AckBase {
        int64_t gid = 0;
        int grade = 0;  // APPROVE or QUIT
        FIELDS(gid, grade);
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
        FIELDS(candy, join, season);
    };
};

// Asks how many members take part in the mimic.
struct GuildMimicJoins {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mimic_joins";
        Req() : ReqBase(Api) {}

        int idx = 0;
        FIELDS(idx);
    };

    struct Ack : AckBase {
        int count = 0;
        FIELDS(count);
    };
};

// Takes the season's mimic reward.
struct GuildMimicReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_mimic_reward";
        Req() : ReqBase(Api) {}

        int idx = 0;
        FIELDS(idx);
    };

    struct Ack : AckBase {
        StringMap<int> gains;  // weapon id to count
        Ref<Asset> remain;
        int bestCandyRecord = 0;
        FIELDS(gains, remain, bestCandyRecord);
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
        FIELDS(idx, asset);
    };

    struct Ack : AckBase {
        Ref<Asset> remain;
        Ref<Guild::Bell> bell;
        std::vector<Ref<Asset>> candyList;
        FIELDS(remain, bell, candyList);
    };
};

// Chooses the goal of the ore challenge.
struct OreChallengeSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_ore_challenge_set";
        Req() : ReqBase(Api) {}

        int goalIndex = 0;
        FIELDS(goalIndex);
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Account::OreChallenge> oreChallenge;
        FIELDS(remain, oreChallenge);
    };
};

// Not sent.
struct GuildBoxReward {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_box_reward";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        RewardList rewards;
        FIELDS(rewards);
    };
};

// Donates weapons.
struct GuildArmDonation {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_arm_donation";
        Req() : ReqBase(Api) {}

        int armIdx = 0;
        int count = 0;
        FIELDS(armIdx, count);
    };

    struct Ack : AckBase {
        int donation = 0;  // today's count
        int remain = 0;
        int64_t date = 0;
        Ref<Asset> stone;
        FIELDS(donation, remain, date, stone);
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
        FIELDS(golds);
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
            FIELDS(idx, count);
        };

        std::optional<std::vector<Ref<Item>>> shops;  // without it the known counts stay
        FIELDS(shops);
    };
};

// Buys in the guild master's shop.
struct GuildShopBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_shop_buy";
        Req() : ReqBase(Api) {}

        int idx = 0;  // an ArmsShop row
        FIELDS(idx);
    };

    struct Ack : AckBase {
        Ref<Asset> golds;
        int dayLimit = 0;  // today's purchases of it
        FIELDS(golds, dayLimit);
    };
};

// Asks what each member has contributed.
struct GuildContribution {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_contribution";
        Req() : ReqBase(Api) {}

        int prevIdx = 0;  // 0: this period, 1: the last
        int type = 0;     // 1: weekly, 2: daily
        FIELDS(prevIdx, type);
    };

    struct Ack : AckBase {
        // Its values add up to the contribution.
        using Data = StringMap<int>;

        int season = 0;
        OrderedMap<std::string, Data> data;  // by member uuid
        FIELDS(season, data);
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
        FIELDS(guildMissionList, newMissionList);
    };
};

}  // namespace App::Net
