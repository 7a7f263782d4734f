/*
 * Declares the requests and replies that end a map's cycle for karma: on the story map, on a
 * planet, and for planet runs that are not played. Each operation pairs a Req, whose Api constant
 * names the call, with an Ack built on AckBase. The planet request takes over the story request's
 * fields and changes just the name, while its reply is a type of its own, with gold but no stage
 * data. Karma is sent as text, so its size is not bound by an integer's range.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/Guild.h"
#include "net/records/PvP.h"
#include "net/records/RewardList.h"
#include "net/records/StageReward.h"
#include "net/records/TicketBase.h"

namespace App::Net {

struct GameRebornAck : AckBase {
    std::vector<Ref<Asset>> remain;
    Ref<Asset> karma;  // its cost is the karma gained
    Ref<Asset> accumTotal;
    Ref<Asset> accumMap;
    Ref<Asset> ticket;
    int stageNo = 0;
    std::optional<StringMap<Ref<StageReward>>> stageReward;
    Ref<Guild::Season> season;
    int level = 0;
    Ref<PvP> pvp;
    Ref<Account::Reborn> reborn;
    Ref<Asset> karma10xBuffItem;
    Ref<MapTicket> mapTicket;
    HAS_FIELDS;
};

// Ends the story map's cycle for karma.
struct GameReborn {
    struct Req : ReqBase {
        static constexpr const char* Api = "_game_reborn";
        // The name is a parameter so that MapGameReborn::Req can reuse this struct under another
        // call.
        explicit Req(const char* api = Api) : ReqBase(api) {}

        std::string reward;  // the karma
        int reborn = 0;      // returns before this one
        int bDouble = 0;
        int bTicket = 0;
        // Unset stays distinct from an empty string.
        std::optional<std::string> price;  // of the doubling
        HAS_FIELDS;
    };

    using Ack = GameRebornAck;
};

struct MapGameRebornAck : AckBase {
    std::vector<Ref<Asset>> remain;
    Ref<Asset> karma;
    Ref<Asset> accumTotal;
    Ref<Asset> accumMap;
    Ref<Asset> ticket;
    Ref<Guild::Season> season;
    Ref<PvP> pvp;
    Ref<Asset> gold;
    Ref<Account::Reborn> reborn;
    Ref<Asset> karma10xBuffItem;
    Ref<MapTicket> mapTicket;
    HAS_FIELDS;
};

// The same on a planet.
struct MapGameReborn {
    struct Req : GameReborn::Req {
        static constexpr const char* Api = "_map_game_reborn";
        // The name must be passed on: the base's default argument is the base's own Api, so
        // without it ReqBase would get `_game_reborn`.
        Req() : GameReborn::Req(Api) {}
    };

    using Ack = MapGameRebornAck;
};

struct MapGameRebornImmediatelyAck : AckBase {
    Ref<Asset> karma;
    Ref<Asset> accumTotal;
    Ref<Asset> accumMap;
    Ref<Guild::Season> season;
    Ref<PvP> pvp;
    Ref<Asset> gold;
    Ref<Account::Reborn> reborn;
    RewardList rewardList;
    std::vector<Ref<Asset>> candyList;
    int boxCount = 0;
    Ref<MapTicket> mapTicket;
    HAS_FIELDS;
};

// Pays tickets for runs of a planet without playing them.
struct MapGameRebornImmediately {
    struct Req : ReqBase {
        static constexpr const char* Api = "_map_game_reborn_immediately";
        Req() : ReqBase(Api) {}

        int reborn = 0;
        std::string reward;  // the karma of all runs
        std::vector<int> joins;
        int playCount = 0;
        int offlineMaxStage = 0;
        HAS_FIELDS;
    };

    using Ack = MapGameRebornImmediatelyAck;
};

}  // namespace App::Net
