#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/json/Record.h"

namespace Practice {

struct Identity {
    int providerType = 0;
    std::string providerUserId;
    HAS_FIELDS;
};

struct Person {
    int64_t playerId = 20'000'000'001;
    std::vector<Identity> identities;  // none: a guest
    HAS_FIELDS;
};

// What the outside services remember from one run to the next.
struct Saved {
    // One charge.
    struct Payment {
        std::string productId;
        std::string id;         // of the purchase; in the second store the game server's transaction id
        bool finished = false;  // in the second store: the game server was told
        double tellAt = 0;      // when it will be
        int64_t playerId = 0;   // who was signed in, in the first store
        HAS_FIELDS;
    };

    struct Notice {
        int id = 0;
        std::string title, msg;
        double due = 0;  // by the device's date
        HAS_FIELDS;
    };

    Person player;
    std::optional<Person> former;  // whom another has taken the place of
    bool hasSignedIn = false;
    bool isAgreeNotice = true, isAgreeNight = false;
    Json::Raw pushSetting;
    std::vector<Payment> ledger, secondLedger;
    std::vector<Notice> notices;
    HAS_FIELDS;
};

}  // namespace Practice
