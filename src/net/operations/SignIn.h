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
            FIELDS(model, name, unique);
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
        FIELDS(authKey, userType, userId, googleKey, did, pid, is_emulator);

    protected:
        explicit Req(std::string api);
    };
    struct Ack : AckBase {
        int64_t uid = 0;
        std::string userKey;
        FIELDS(uid, userKey);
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
        FIELDS(serverGroup, authType, platformKey, adid, userInfo, target);
    };
    struct Ack : DeviceLogin::Ack {};
};

// One provider that is linked to an account.
struct authTypeInfo {
    int authType = 0;
    std::string platformKey;
    FIELDS(authType, platformKey);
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
        FIELDS(authType, platformKey, googleKey, pid, isOption);
    };
    struct Ack : AckBase {
        int authType = 0;
        int64_t uid = 0;
        std::string nick;
        int level = 0;
        std::optional<std::vector<authTypeInfo>> authTypeList;
        FIELDS(authType, uid, nick, level, authTypeList);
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
        FIELDS(authType, userId, userInfo, pid, apply, job);
    };
    struct Ack : PlatformAuthGet::Ack {};
};

struct PlatformAuthOut {
    struct Req : ReqBase {
        static constexpr const char* Api = "_platform_auth_out";
        Req() : ReqBase(Api) {}

        int authType = 0;
        FIELDS(authType);
    };
    struct Ack : AckBase {};
};

// The code that a player gives to the support.
struct PidGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pid_get";
        Req() : ReqBase(Api) {}

        int64_t uid = 0;
        FIELDS(uid);
    };
    struct Ack : AckBase {
        int64_t pid = 0;
        FIELDS(pid);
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
        FIELDS(key);
    };
    struct Ack : AckBase {};
};

}  // namespace App::Net
