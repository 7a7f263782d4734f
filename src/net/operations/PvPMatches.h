#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/GameStatsResult.h"
#include "net/records/PvP.h"
#include "net/records/Shop.h"
#include "net/records/TicketBase.h"

namespace App::Net {

struct PvPNextGetAck : AckBase {
    bool isUse = false;  // the client's own mark that the match was played
    int64_t uid = 0;
    HAS_FIELDS;
};

// Finds an opponent.
struct PvPNextGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pvp_next_get";
        Req() : ReqBase(Api) {}
    };

    using Ack = PvPNextGetAck;
};

struct PvPGameStartAck : AckBase {
    std::string gameKey;
    int64_t ttl = 0;       // server second at which the match times out
    Ref<Account> account;  // the opponent's
    Ref<Game::GameStatsResult> stats;
    Ref<PvPTicket> ticket;
    int ranking = 0;
    HAS_FIELDS;
};

// Starts the match against that opponent.
struct PvPGameStart {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pvp_game_start";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t uid);

        std::string next;  // Base64 of the opponent's uid
        HAS_FIELDS;
    };

    using Ack = PvPGameStartAck;
};

// Reports who is left standing.
struct PvPGameEnd {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pvp_game_end";
        Req() : ReqBase(Api) {}

        std::string gameKey;
        StringMap<std::string> player;  // maximum HP by character, "0" for the fallen
        StringMap<std::string> opponent;
        int timeout = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int pvpResult = 0;  // 1: won
        int point = 0;
        Ref<PvP> pvp;
        Ref<Asset> diamond;  // its cost is the gain
        int boxID = 0;
        Ref<Shop> buff;
        int ranking = 0;
        HAS_FIELDS;
    };
};

// Saves the PvP party.
struct PvPTeamSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pvp_team_set";
        Req() : ReqBase(Api) {}

        std::vector<int> team;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Buys PvP tickets.
struct PvPTicketBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pvp_buy_ticket";
        Req() : ReqBase(Api) {}

        int count = 0;  // 10, or 0 for a single one
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<PvPTicket> ticket;
        Ref<Asset> remain;
        int64_t serverTime = 0;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
