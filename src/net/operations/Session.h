#pragma once

#include <optional>
#include <string>

#include "net/protocol/AckBase.h"

// What opens a session and keeps it open. ApiTrans sends these itself; their replies carry the id 0.
namespace App::Net {

struct ClientLogin {
    struct Req : ReqBase {
        static constexpr const char* Api = "_client_login";
        Req();  // with the two keys of the settings

        std::string accessKey;
        std::string secretKey;
        std::string osVersion;
        int64_t market = 0;
        std::string appKey;
        std::string model;
        std::string deviceId;
        std::string adid;
        std::string version;
        std::string language;
        std::optional<std::string> hashKey;
        std::string userKey;  // empty on a device without an account
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        std::string session;
        int64_t uid = 0;    // 1 when the user key is known
        std::string table;  // the version of the table set
        std::string language;
        std::string cdn;
        int64_t serverTime = 0;
        int agreement = 0;
        OrderedMap<std::string, std::string> etc;
        HAS_FIELDS;
    };
};

struct ClientReconnect {
    struct Req : ReqBase {
        static constexpr const char* Api = "_client_reconnect";
        Req() : ReqBase(Api, IGNORE_QUEUE) {}

        std::string session;
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        int64_t serverTime = 0;
        HAS_FIELDS;
    };
};

struct HeartBeat {
    struct Req : ReqBase {
        static constexpr const char* Api = "_heart_beat";
        Req() : ReqBase(Api, IGNORE_QUEUE) {}
    };
    struct Ack : AckBase {
        int64_t serverTime = 0;
        int inbox = 0;  // unread mails
        bool guildGiftInboxCheck = false;
        bool noticeInfoUpdateCheck = false;
        int eventVersion = 0;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
