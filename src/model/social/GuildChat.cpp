#include "core/enums/GUILD_MSG_TYPE.h"
#include "engine/base/Numbers.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"

namespace App::Data {
namespace {

using Enum::GUILD_MSG_TYPE;

constexpr int MOST_LINES = 200;

// The second part of an id like "7.1024", which orders the lines of one second; 0 when it has none.
int64_t NumberOf(std::string_view mid) {
    const size_t dot = mid.find('.');
    if (dot == mid.npos) return 0;
    mid.remove_prefix(dot + 1);
    return TryParseInt64(mid.substr(0, mid.find('.'))).value_or(0);
}

}  // namespace

void Guild::SendChat(const std::string& message) {
    Guard("Guild.SendChat", [&] { ApiTrans::Inst().Push(Make<Net::GuildChatSend::Req>(message)); });
}

void Guild::GetChatList(int dir) {
    if (!data) return;
    if (fetchingChat) {
        nextChatDir = std::max(nextChatDir, dir);
        return;
    }
    const auto req = Make<Net::GuildChatList::Req>();
    req->dir = dir;
    req->mid = lastMid;
    const auto onReply = [this, dir](const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
        Guard("Guild.ChatAck", [&] { ChatAck(result, reply, dir); });
        fetchingChat = false;
        if (nextChatDir != 0) GetChatList(std::exchange(nextChatDir, 0));
    };
    fetchingChat = true;
    ApiTrans::Inst().Push(req, Net::OnNetRecv(this, onReply));
}

void Guild::ChatAck(const std::string& result, const std::string& reply, int dir) {
    if (result != Net::Result::SUCCESS) return CheckAckResult(result);
    if (data) MergeChat(NJson::Decode<Net::GuildChatList::Ack>(reply)->chats, dir);
    if (data && bRefreshInfo && visible) Get();
}

void Guild::MergeChat(const Net::GuildChatList::ChatList& lines, int dir) {
    bool added = false;
    for (const auto& line : lines) {
        if (!line || !chatMap.emplace(line->mid, NumberOf(line->mid)).second) continue;
        const auto type = static_cast<GUILD_MSG_TYPE>(line->type);
        const bool changesGuild = type != GUILD_MSG_TYPE::TEXT && type != GUILD_MSG_TYPE::JOIN_REQ;
        if (dir == ChatAfterPush && changesGuild) bRefreshInfo = true;
        if (type == GUILD_MSG_TYPE::EDIT_INFO) continue;
        if (type == GUILD_MSG_TYPE::QUIT && line->uuid == Global::Data::User().GuildUUID) return Init();
        chatList.push_back(line);
        added = true;
    }
    if (!added) return;

    std::ranges::stable_sort(chatList, {},
                             [this](const auto& line) { return std::pair(line->date, chatMap.at(line->mid)); });
    if (chatList.size() > MOST_LINES) chatList.erase(chatList.begin(), chatList.end() - MOST_LINES);
    lastMid = chatList.back()->mid;
    ChatRecvEvt.RaiseGuarded("Guild.ChatRecvEvt");
}

}  // namespace App::Data
