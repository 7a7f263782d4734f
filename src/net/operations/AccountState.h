#pragma once

#include <string>
#include <vector>

#include "core/enums/ACCOUNT_STATE.h"
#include "net/protocol/AckBase.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/Guild.h"
#include "net/records/RewardList.h"

// The account as a whole, and its options.
namespace App::Net {

struct AccountGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_account_get";
        Req();  // with the advertising id

        std::string ADID;
        std::string pid = "null";  // of the player who is signed in with the publisher, if one is
        std::string did = "null";
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        Ref<Account> account;
        Ref<Guild::Season> season;
        HAS_FIELDS;
    };
};

struct OptionSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_option_set";
        Req() : ReqBase(Api) {}

        Ref<Option> option;
        HAS_FIELDS;
    };
    struct Ack : AckBase {};
};

// Takes the gift for new and returning players.
struct GetRewardForAccountState {
    struct Req : ReqBase {
        static constexpr const char* Api = "_get_reward_for_account_state";
        Req() : ReqBase(Api) {}
    };
    struct Ack : AckBase {
        RewardList rewards;
        Ref<Asset> karma;
        Ref<Asset> accumKarma;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
