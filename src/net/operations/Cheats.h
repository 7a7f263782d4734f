/*
 * Describes three cheat operations in the same Req and Ack form as the ordinary ones, so Ask could
 * take them unchanged.
 */
#pragma once

#include "core/enums/ACCOUNT_STATE.h"
#include "net/protocol/AckBase.h"
#include "net/records/Kingdom.h"

// Short cuts that only a development server takes. Nothing sends them.
namespace App::Net {

// Sends a stage number and gets a whole Kingdom record back.
struct CheatCapsuleKingdomClear {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cheat_capsule_kingdom_clear";
        Req() : ReqBase(Api) {}

        int clearStage = 0;
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        Ref<Kingdom> kingdom;
        HAS_FIELDS;
    };
};

struct CheatChangeAccountState {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cheat_change_account_state";
        Req() : ReqBase(Api) {}

        // The braces start it at the enum's zero value instead of leaving it undefined.
        Enum::ACCOUNT_STATE targetAccountState{};
        int returnDay = 0;
        HAS_FIELDS;
    };
    // Brings the resulting state in a field of its own, so it can be compared with the one asked
    // for.
    struct Ack : AckBase {
        Enum::ACCOUNT_STATE resultAccountState{};
        HAS_FIELDS;
    };
};

// Neither side adds a field: the name in Api is the whole message.
struct CheatNextDayAttend {
    struct Req : ReqBase {
        static constexpr const char* Api = "_cheat_next_day_attend";
        Req() : ReqBase(Api) {}
    };
    struct Ack : AckBase {};
};

}  // namespace App::Net
