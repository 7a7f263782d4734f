/*
 * Declares the messages for sending a party on a solo mission, calling it back and replacing the
 * offers. Each operation pairs a Req, which hands its Api name to ReqBase, with the Ack that
 * carries the answer. A party goes out with SoloMissionStart and returns with SoloMissionEnd;
 * tickets bought through SoloMissionBuyTicket are what SoloMissionRenewal spends. A message with
 * HAS_FIELDS has its members listed in Missions.cpp.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Asset.h"
#include "net/records/RewardList.h"
#include "net/records/SoloMission.h"
#include "net/records/TicketBase.h"

namespace App::Net {

// Sends a party out.
struct SoloMissionStart {
    struct Req : ReqBase {
        // MayOvertake in Overtaking.h compares against this constant, so a changed name is
        // followed there without another edit.
        static constexpr const char* Api = "_solo_mission_start";
        Req() : ReqBase(Api) {}

        std::vector<int> joinCharacterIdxList;
        int64_t index = 0;
        float performancePerMin = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<SoloMission::MissionInfo> missionInfo;
        HAS_FIELDS;
    };
};

// Calls it back and takes the rewards.
struct SoloMissionEnd {
    struct Req : ReqBase {
        static constexpr const char* Api = "_solo_mission_end";
        Req() : ReqBase(Api) {}

        int64_t index = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        RewardList rewardList;
        Ref<Asset> missionCoin;
        Ref<Asset> guildSkillPointFromMission;
        HAS_FIELDS;
    };
};

// Spends a ticket on new offers.
struct SoloMissionRenewal {
    struct Req : ReqBase {
        static constexpr const char* Api = "_solo_mission_renewal";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        std::vector<Ref<SoloMission>> newMissionList;
        Ref<SoloMissionResetTicket> missionResetTicket;
        HAS_FIELDS;
    };
};

// Buys such a ticket.
struct SoloMissionBuyTicket {
    struct Req : ReqBase {
        // The name lacks the _solo_mission_ prefix of the others, so a test by that prefix would
        // miss it.
        static constexpr const char* Api = "_buy_solo_mission_reset_ticket";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<SoloMissionResetTicket> ticket;
        Ref<Asset> remain;
        int64_t serverTime = 0;
        bool maximumBuyLimit = false;
        HAS_FIELDS;
    };
};

// Not sent: the missions come with the account.
struct SoloMissionList {
    struct Req : ReqBase {
        static constexpr const char* Api = "_solo_mission_list";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        std::vector<Ref<SoloMission>> soloMissionList;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
