#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/InBox.h"
#include "net/records/RewardList.h"

namespace App::Net {

struct InBoxListAck : AckBase {
    std::vector<Ref<InBox>> iList;
    HAS_FIELDS;
};

// Asks for all mails.
struct InBoxList {
    struct Req : ReqBase {
        static constexpr const char* Api = "_inbox_list";
        Req() : ReqBase(Api) {}
    };

    using Ack = InBoxListAck;
};

// Takes the rewards of one mail, or without an id of all.
struct InBoxAccept {
    struct InboxReward : Core::Record {
        std::string gid;
        RewardList items;
        HAS_FIELDS;
    };

    struct Req : ReqBase {
        static constexpr const char* Api = "_inbox_accept";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t gid) : ReqBase(Api), gid(gid), bEntire(0) {}

        int64_t gid = 0;
        int bEntire = 1;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<InboxReward>> rewardList;
        HAS_FIELDS;
    };
};

// Hands in a coupon or a quiz answer; the rewards come by mail.
struct CouponUse {
    struct Req : ReqBase {
        static constexpr const char* Api = "_coupon_use";
        Req() : ReqBase(Api) {}
        explicit Req(std::string code) : ReqBase(Api), code(std::move(code)) {}

        std::string code;
        bool isQuiz = true;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

}  // namespace App::Net
