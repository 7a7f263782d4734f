#pragma once

#include <string>
#include <vector>

#include "core/json/Record.h"

namespace Practice {

// What the outside services remember from one run to the next.
struct Saved {
    struct Identity {
        int providerType = 0;
        std::string providerUserId;
        FIELDS(providerType, providerUserId);
    };

    struct Person {
        int64_t playerId = 20'000'000'001;
        std::vector<Identity> identities;  // none: a guest
        FIELDS(playerId, identities);
    };

    // Each is one charge.
    struct Payment {
        std::string productId;
        std::string id;         // of the purchase; in the second store the game server's transaction id
        bool finished = false;  // in the second store: the game server was told
        double tellAt = 0;      // when it will be
        FIELDS(productId, id, finished, tellAt);
    };

    struct Notice {
        int id = 0;
        std::string title, msg;
        double due = 0;  // by the device's date
        FIELDS(id, title, msg, due);
    };

    Person player;
    bool hasSignedIn = false;
    bool isAgreeNotice = true, isAgreeNight = false;
    Json::Raw pushSetting;
    std::vector<Payment> ledger, secondLedger;
    std::vector<Notice> notices;
    FIELDS(player, hasSignedIn, isAgreeNotice, isAgreeNight, pushSetting, ledger, secondLedger, notices);
};

}  // namespace Practice
