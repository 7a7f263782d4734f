#pragma once

#include <string>

#include "net/protocol/AckBase.h"

// What the client tells the server about itself.
namespace App::Net {

// A suspicion of cheating: 8 taps like a machine's, 9 a failed check for a human, 10 a grade above the highest.
struct AbuseAdd {
    struct Req : ReqBase {
        explicit Req(int reason = 0) : ReqBase("_abuse_add"), reason(reason) {}

        int reason;
        FIELDS(reason);
    };
    struct Ack : AckBase {};
};

struct GameException {
    struct Req : ReqBase {
        explicit Req(std::string condition = {}, std::string stack = {})
            : ReqBase("_game_exception"), condition(std::move(condition)), stack(std::move(stack)) {}

        std::string condition;
        std::string stack;
        FIELDS(condition, stack);
    };
};

struct LastAccessInc {
    struct Req : ReqBase {
        explicit Req(int type = 0) : ReqBase("_last_access_inc"), type(type) {}

        int type;
        FIELDS(type);
    };
    struct Ack : AckBase {};
};

}  // namespace App::Net
