#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"

namespace App::Net {

// Asks for the chat lines next to a known one.
struct GuildChatList {
    // One line.
    struct Item : Core::Record {
        int64_t date = 0;
        int type = 0;  // a GUILD_MSG_TYPE
        std::string mid;
        std::string uuid;  // the sender
        int sealId = 0;
        std::string nick;
        std::string msg;
        std::vector<std::string> argv;  // the arguments of a notice
        HAS_FIELDS;
    };

    using ChatList = std::vector<Ref<Item>>;

    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_chat_list";
        Req() : ReqBase(Api) {}

        std::string mid;  // the newest known line
        int dir = 0;      // 1: after a chat notice, 2: after the guild was loaded
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        ChatList chats;
        HAS_FIELDS;
    };
};

// Says something; the line comes back through the chat notice.
struct GuildChatSend {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_chat_send";
        Req() : ReqBase(Api) {}
        explicit Req(std::string msg) : ReqBase(Api), msg(std::move(msg)) {}

        std::string msg;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::string mid;
        HAS_FIELDS;
    };
};

// Pushed when there is a new line.
struct GuildChatNotify {
    struct Ack : AckBase {
        int64_t gid = 0;
        std::string mid;
        HAS_FIELDS;
    };
};

// Mails all members.
struct GuildInboxSend {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_inbox_send";
        Req() : ReqBase(Api) {}

        std::string title;
        std::string body;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Asks the guild for potions. No screen sends it.
struct GuildPotionReq {
    struct Req : ReqBase {
        static constexpr const char* Api = "_guild_potion_req";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {};
};

}  // namespace App::Net
