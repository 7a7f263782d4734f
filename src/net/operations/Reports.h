#pragma once

#include <string>

#include "net/protocol/AckBase.h"

// What the client tells the server about itself.
namespace App::Net {

// A suspicion of cheating: 8 taps like a machine's, 9 a failed check for a human, 10 a grade above the highest.
struct AbuseAdd {
    struct Req : ReqBase {
        static constexpr const char* Api = "_abuse_add";
        explicit Req(int reason = 0) : ReqBase(Api), reason(reason) {}

        int reason;
        HAS_FIELDS;
    };
    struct Ack : AckBase {};
};

struct GameException {
    struct Req : ReqBase {
        static constexpr const char* Api = "_game_exception";
        explicit Req(std::string condition = {}, std::string stack = {})
            : ReqBase(Api), condition(std::move(condition)), stack(std::move(stack)) {}

        std::string condition;
        std::string stack;
        HAS_FIELDS;
    };
};

struct LastAccessInc {
    struct Req : ReqBase {
        static constexpr const char* Api = "_last_access_inc";
        explicit Req(int type = 0) : ReqBase(Api), type(type) {}

        int type;
        HAS_FIELDS;
    };
    struct Ack : AckBase {};
};

}  // namespace App::Net
