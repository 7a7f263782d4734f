/*
 * Fetches guild chat lines and merges them into one sorted list, with a single fetch running at a
 * time. GetChatList sends the newest known id, MergeChat drops lines whose ids chatMap holds, and
 * EndChatFetch, after a reply and a refusal alike, starts the fetch that was queued meanwhile. The
 * lines also steer the guild: some mark the record stale, and one can end the player's membership.
 */
#include "core/enums/GUILD_MSG_TYPE.h"
#include "engine/base/Numbers.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"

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

// The line that sent the player off, unless they have come back since.
Ref<Net::GuildChatList::Item> RemovalIn(const Net::GuildChatList::ChatList& lines) {
    using enum GUILD_MSG_TYPE;
    // The last matching line decides: QUIT, JOIN yields null, while QUIT, JOIN, QUIT yields the
    // second QUIT.
    Ref<Net::GuildChatList::Item> removal;
    for (const auto& line : lines) {
        if (!line || line->uuid != Global::Data::User().GuildUUID) continue;
        const auto type = static_cast<GUILD_MSG_TYPE>(line->type);
        if (type == QUIT) removal = line;
        if (type == JOIN || type == APPROVE) removal = nullptr;
    }
    return removal;
}

}  // namespace

void Guild::SendChat(const std::string& message) {
    Ask<Net::GuildChatSend>(Make<Net::GuildChatSend::Req>(message), nullptr, {.mayGetLost = true});
}

void Guild::GetChatList(int dir) {
    if (!data) return;
    if (fetchingChat) {
        // Several calls during one fetch shrink to one, in which ChatFirstLoad (2) wins over
        // ChatAfterPush (1).
        nextChatDir = std::max(nextChatDir, dir);
        return;
    }
    const auto req = Make<Net::GuildChatList::Req>();
    req->dir = hasChat ? dir : ChatFirstLoad;
    req->mid = lastMid;
    const auto take = [guild = Lease(this), dir](const Net::GuildChatList::Ack& ack) {
        // If the record went away while the reply travelled, hasChat turns false and the next
        // fetch asks for everything.
        guild->hasChat = guild->data != nullptr;
        if (guild->data) guild->MergeChat(ack.chats, dir);
        if (guild->data && guild->bRefreshInfo && guild->visible) guild->Get();
        guild->EndChatFetch();
    };
    const auto refused = [guild = Lease(this)](const std::string& result) {
        guild->CheckAckResult(result);
        guild->EndChatFetch();
    };
    fetchingChat = true;
    Ask<Net::GuildChatList>(req, take, refused, {.mayGetLost = true});
}

void Guild::EndChatFetch() {
    fetchingChat = false;
    if (nextChatDir != 0) GetChatList(std::exchange(nextChatDir, 0));
}

void Guild::MergeChat(const Net::GuildChatList::ChatList& lines, int dir) {
    const auto removal = RemovalIn(lines);
    bool added = false;
    for (const auto& line : lines) {
        // The emplace both finds duplicates and stores the number that the sort below looks up.
        if (!line || !chatMap.emplace(line->mid, NumberOf(line->mid)).second) continue;
        const auto type = static_cast<GUILD_MSG_TYPE>(line->type);
        const bool changesGuild = type != GUILD_MSG_TYPE::TEXT && type != GUILD_MSG_TYPE::JOIN_REQ;
        if (dir == ChatAfterPush && changesGuild) bRefreshInfo = true;
        if (type == GUILD_MSG_TYPE::EDIT_INFO) continue;
        if (line == removal) return OnRemoved();
        chatList.push_back(line);
        added = true;
    }
    if (!added) return;

    // Within one second "7.9" comes before "7.10", which a comparison as text would turn round.
    std::ranges::stable_sort(chatList, {},
                             [this](const auto& line) { return std::pair(line->date, chatMap.at(line->mid)); });
    // Of 203 lines the first 3 go, but their ids stay in chatMap, so a repeated fetch does not add
    // them again.
    if (chatList.size() > MOST_LINES) chatList.erase(chatList.begin(), chatList.end() - MOST_LINES);
    lastMid = chatList.back()->mid;
    ChatRecvEvt.RaiseGuarded("Guild.ChatRecvEvt");
}

}  // namespace App::Data
