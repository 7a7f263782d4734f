#pragma once

#include <string>
#include <vector>

#include "net/protocol/AckBase.h"

// What ties a device, and the player's sign-ins with outside providers, to an account.
namespace App::Net {

// Makes an account for this device.
struct DeviceLogin {
    struct Req : ReqBase {
        // What `authKey` holds, enciphered.
        struct Desc {
            std::string model;
            std::string name;  // only ASCII letters, digits and Hangul syllables
            std::string unique;
            HAS_FIELDS;
        };

        static constexpr const char* Api = "_device_login";
        Req() : Req(Api) {}

        std::string authKey;
        int userType = 0;
        std::string userId;
        std::string googleKey;
        std::string did;
        int64_t pid = 0;
        int is_emulator = 0;
        HAS_FIELDS;
        HAS_HEIRS(Req);

    protected:
        explicit Req(std::string api);
    };
    struct Ack : AckBase {
        int64_t uid = 0;
        std::string userKey;
        HAS_FIELDS;
    };
};

// Signs this device in to the account that PlatformAuthGet found.
struct UserLogin {
    struct Req : DeviceLogin::Req {
        static constexpr const char* Api = "_user_login";
        Req() : DeviceLogin::Req(Api) {}

        int serverGroup = 1;
        int authType = 0;
        std::string platformKey;
        std::string adid;
        std::string userInfo;
        int64_t target = 0;  // the uid of the account
        HAS_FIELDS;
    };
    struct Ack : DeviceLogin::Ack {};
};

// One provider that is linked to an account.
struct authTypeInfo {
    int authType = 0;
    std::string platformKey;
    HAS_FIELDS;
};

// Asks which account a provider's user is linked to.
struct PlatformAuthGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_platform_auth_get";
        Req() : ReqBase(Api) {}

        int authType = 0;
        std::string platformKey;
        std::string googleKey;
        int64_t pid = 0;
        bool isOption = false;  // asked after connecting a further provider
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        int authType = 0;
        int64_t uid = 0;
        std::string nick;
        int level = 0;
        std::optional<std::vector<authTypeInfo>> authTypeList;
        HAS_FIELDS;
    };
};

struct PlatformAuthLink {
    struct Req : ReqBase {
        static constexpr const char* Api = "_platform_auth_link";
        Req() : ReqBase(Api) {}

        int authType = 0;
        std::string userId;
        std::string userInfo;
        int64_t pid = 0;
        int apply = 0;
        int job = 0;
        HAS_FIELDS;
    };
    struct Ack : PlatformAuthGet::Ack {};
};

struct PlatformAuthOut {
    struct Req : ReqBase {
        static constexpr const char* Api = "_platform_auth_out";
        Req() : ReqBase(Api) {}

        int authType = 0;
        HAS_FIELDS;
    };
    struct Ack : AckBase {};
};

// The code that a player gives to the support.
struct PidGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pid_get";
        Req() : ReqBase(Api) {}

        int64_t uid = 0;
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        int64_t pid = 0;
        HAS_FIELDS;
    };
};

// Gives the account up.
struct Withdraw {
    struct Req : ReqBase {
        static constexpr const char* Api = "_with_draw";
        Req() : ReqBase(Api) {}
    };
    struct Ack : AckBase {};
};

struct PushKeySet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_push_key_set";
        Req() : ReqBase(Api) {}

        std::string key;
        HAS_FIELDS;
    };
    struct Ack : AckBase {};
};

}  // namespace App::Net
