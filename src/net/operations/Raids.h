#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/RaidBoss.h"
#include "net/records/Shop.h"

namespace App::Net {

struct RaidBossInfoAck : AckBase {
    int64_t openDate = 0;
    int openNum = 0;     // raids opened on the day of `openDate`
    int maxLv = 0;       // highest grade reached
    Ref<RaidBoss> raid;  // the running one
    std::vector<Ref<RaidBoss>> history;
    std::vector<Ref<RaidBoss::Battle>> nowList;
    HAS_FIELDS;

    // Raids opened today.
    int RaidOpenNum() const;
};

// Asks for the state of the guild's raids; the reply is also pushed.
struct RaidBossInfo {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_info";
        Req() : ReqBase(Api) {}
    };

    using Ack = RaidBossInfoAck;
};

// Opens a raid.
struct RaidBossOpen {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_open";
        Req() : ReqBase(Api) {}

        int idx = 0;  // its grade
        HAS_FIELDS;
    };

    using Ack = RaidBossInfo::Ack;
};

// Calls the running raid off.
struct RaidBossCancel {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_cancel";
        Req() : ReqBase(Api) {}
    };

    using Ack = RaidBossInfo::Ack;
};

// Asks who is fighting.
struct RaidBossNow {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_now";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        std::vector<Ref<RaidBoss::Battle>> nowList;
        HAS_FIELDS;
    };
};

struct RaidBossBeginAck : AckBase {
    int practice = 0;
    std::string gameKey;
    int64_t ttl = 0;
    Ref<RaidBoss::Battle> battle;  // another member's running fight
    int boss = 0;
    std::string hp;
    HAS_FIELDS;
};

// Starts a fight.
struct RaidBossBegin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_begin";
        Req() : ReqBase(Api) {}

        int idx = 0;  // the raid's grade
        int bossId = 0;
        Ref<Account::RaidJoin> team;
        HAS_FIELDS;
    };

    using Ack = RaidBossBeginAck;
};

// Saves the party before a practice fight.
struct RaidBossTeam {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_team";
        Req() : ReqBase(Api) {}

        int idx = 0;
        int boss = 0;
        Ref<Account::RaidJoin> team = Make<Account::RaidJoin>();
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Reports a real fight.
struct RaidBossEnd {
    struct Req : ReqBase {
        static constexpr const char* Api = "_raid_boss_end";
        Req() : ReqBase(Api) {}

        std::string gameKey;
        int boss = 0;
        std::string hp;                 // left to the boss
        StringMap<std::string> damage;  // by character
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> point;
        Ref<Asset> diamond;
        int boxID = 0;
        Ref<Shop> buff;
        int killed = 0;
        int bossNum = 0;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
