/*
 * Keeps the player's guild in step with the server and sends the guild's requests. Founding,
 * joining at once and editing do not patch the record themselves: they end in Refetch, which makes
 * Get ask again, and TakeRecord then stores the answer in `data` and the account before callers
 * and listeners hear of it. Leaving, being removed and a refusal with NOT_JOINED all end in Init,
 * which empties both sides. Load belongs after the account has been loaded, since it compares the
 * account's guild with the record held here.
 */
#include "model/social/Guild.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/links/Refusal.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "model/user/TellError.h"
#include "model/user/User.h"
#include "net/connection/ServerNotices.h"
#include "tables/texts/UIText.h"

namespace App::Data {
namespace {

using Enum::GUILD_MEM_GRD;

constexpr const char* NOT_JOINED = "__guild_not_joined";
constexpr int64_t APPLICATION_SECONDS = 3 * LocalTime::secondsPerDay;
// LOOK is for searches and summaries, which change nothing and may get lost; COVERED is for
// requests that do change something.
constexpr Net::AskOptions COVERED{.covered = true}, LOOK{.covered = true, .mayGetLost = true};

User& Player() {
    return Global::Data::User();
}

}  // namespace

Guild::Guild() {
    Net::ServerNotices& server = Net::ServerNotices::Inst();
    server.GuildChatted.Add(this, [this] { GetChatList(ChatAfterPush); });
    server.GuildMember.Add(
        this, [this](const Ref<Net::AckBase>& notice) { OnMemNotify(notice.As<Net::GuildMemNotify::Ack>()); });
}

std::function<void(const std::string&)> Guild::TellMember(OnRecv onRecv) {
    return [tell = TellError(std::move(onRecv))](const std::string& result) {
        // Runs before the caller is told, so that a callback for NOT_JOINED already finds the
        // guild gone.
        Global::Data::Guild().CheckAckResult(result);
        tell(result);
    };
}

void Guild::SetVisible(bool isVisible) {
    visible = isVisible;
    if (visible) Refetch(nullptr);
}

void Guild::Refetch(OnRecv onRecv) {
    bRefreshInfo = true;
    Get(std::move(onRecv));
}

void Guild::Get(OnRecv onRecv) {
    // The flag falls before the answer is in, so a second Get in the meantime returns at once,
    // with neither error nor reply. A refusal raises it again, and the next Get asks anew.
    if (!std::exchange(bRefreshInfo, false)) return onRecv(nullptr, nullptr);
    const bool isNew = Player().Guild() == 0;  // only this answer tells which one it is, or else the account
    const auto refused = [guild = Lease(this), isNew, tell = TellMember(onRecv)](const std::string& result) {
        guild->bRefreshInfo = true;
        if (isNew && result != NOT_JOINED) Net::TakeBack(result);
        tell(result);
    };
    const auto take = [guild = Lease(this), onRecv](Net::GuildGet::Ack& ack) { guild->TakeRecord(&ack, onRecv); };
    Ask<Net::GuildGet>(Make<Net::GuildGet::Req>(), take, refused, {.mayGetLost = !isNew});
}

void Guild::TakeRecord(const Ref<Net::GuildGet::Ack>& ack, const OnRecv& onRecv) {
    Player().SetGuild(ack->guild->gid);
    Player().SetMimic(ack->mimicGid);
    Player().GuildUUID = ack->uuid;
    // True when no record was held, be it at the start or after Forget; only then are the chat and
    // the candy asked for here.
    const bool isFirst = !std::exchange(data, ack->guild);
    data->joins.SortByLv(*data);
    IsMimicReward = ack->bReward == 1;
    LastImpeach = ack->impeach;

    // Guarded, so that a callback that throws keeps neither the first chat load nor the update
    // event from running.
    Guard("Guild.Get", [&] { onRecv(nullptr, ack); });
    if (isFirst) {
        lastMid = ack->guild->lastMid;
        GetChatList(ChatFirstLoad);
        MimicCandy(nullptr);
    }
    UpdateDataEvt.RaiseGuarded("Guild.UpdateDataEvt");
}

// Pushes, and a fetch that was on its way, may have been lost with the connection before this load.
void Guild::Load() {
    // The exchange yields the uid of the previous load. For the same account, a record held here
    // while the account names no guild means leaving in full, with Init and its event. Another
    // account, or another guild's number, only needs Forget: the account's new number is right and
    // must stay.
    const bool sameAccount = std::exchange(loadedUid, Player().Uid()) == Player().Uid();
    if (sameAccount && data && Player().Guild() == 0)
        Init();  // the player left, and the answer was lost
    else if (!sameAccount || (data && data->gid != Player().Guild()))
        Forget();
    fetchingChat = false;
    nextChatDir = 0;
    if (Player().Guild() <= 0) return;
    if (data) MimicCandy(nullptr);  // the new wallet lacks it, and only the first record asks
    Refetch(nullptr);
    GetChatList(ChatAfterPush);
}

// Drops what is held here and leaves the account and the settings alone. Raising bRefreshInfo
// makes the next Get ask, and the empty `data` makes its answer count as a first record.
void Guild::Forget() {
    hasChat = false;
    chatList.clear();
    chatMap.clear();
    lastMid.clear();
    data = nullptr;
    bRefreshInfo = true;
    LastImpeach = 0;
}

void Guild::Init() {
    Forget();
    if (Player().IsLoaded()) {
        Player().SetGuild(0);
        Player().SetMimic(0);
    }
    Player().GuildUUID.clear();
    Global::Info().SetGuildMid("");
    Global::Info().ResetGuild();
    // Raised last, when listeners can no longer find anything of the old guild.
    MemNotifyEvt.RaiseGuarded("Guild.MemNotifyEvt", static_cast<int>(GUILD_MEM_GRD::QUIT));
}

void Guild::OnRemoved() {
    Init();
    Core::Refuse(Util::UIText(NOT_JOINED));
}

void Guild::CheckAckResult(const std::string& result) {
    if (result == NOT_JOINED) Init();
}

void Guild::OnMemNotify(const Ref<Net::GuildMemNotify::Ack>& notify) {
    Guard("Guild.OnMemNotify", [&] {
        const auto grade = static_cast<GUILD_MEM_GRD>(notify->grade);
        // QUIT has two meanings. If the guild was among the applications, only that entry goes and
        // the player's present guild is untouched; otherwise the player was removed from the
        // guild.
        if (grade == GUILD_MEM_GRD::QUIT && !Player().WaitGuild().Remove(notify->gid)) OnRemoved();
        if (grade != GUILD_MEM_GRD::APPROVE) return;
        // Set before Refetch, so that Get already sees a member with a known guild and not a new
        // one.
        Player().SetGuild(notify->gid);
        Player().WaitGuild().Clear();
        Refetch([this](const std::exception* error, const Ref<Net::AckBase>&) {
            // Listeners hear of the approval only once the record is there to be read.
            error ? AppLogger::OnException(*error) : OnMemNotify(static_cast<int>(GUILD_MEM_GRD::APPROVE));
        });
    });
}

void Guild::FindFirst(const std::string& name, int zoneId, OnRecv onRecv) {
    pListReq->name = name;
    pListReq->zoneId = zoneId;
    // Pages of an earlier search must not mix with the new one. Name and zone stay in pListReq,
    // from which FindNext takes them.
    findMap.Clear();
    FindPage(1, std::move(onRecv));
}

void Guild::FindNext(OnRecv onRecv) {
    FindPage(FindPageNo() + 1, std::move(onRecv));
}

// Each page travels as a request of its own, since one is encoded only when it is sent.
void Guild::FindPage(int pageNo, OnRecv onRecv) {
    pListReq->pageNo = pageNo;
    const auto req = Make<Net::GuildList::Req>();
    req->name = pListReq->name;
    req->zoneId = pListReq->zoneId;
    req->pageNo = pageNo;
    const auto take = [guild = Lease(this), pageNo, onRecv](Net::GuildList::Ack& ack) {
        // Stored under the captured number, as pListReq may have moved on to another page by now.
        // A page that arrives twice replaces itself.
        guild->findMap.Set(pageNo, ack.iList);
        onRecv(nullptr, &ack);
    };
    Ask<Net::GuildList>(req, take, TellError(onRecv), LOOK);
}

void Guild::SummaryReq(int64_t gid, OnRecv onRecv) {
    const auto take = [onRecv](Net::GuildSummary::Ack& ack) {
        ack.guild->joins.SortByLv(*ack.guild);
        onRecv(nullptr, &ack);
    };
    Ask<Net::GuildSummary>(Make<Net::GuildSummary::Req>(gid), take, TellError(onRecv), LOOK);
}

void Guild::OpenReq(Ref<Net::GuildOpen::Req> req, OnRecv onRecv) {
    const auto take = [guild = Lease(this), onRecv](const Net::GuildOpen::Ack& ack) {
        Player().Assets().ApplyRemain(ack.remain);
        guild->Refetch(onRecv);
    };
    Ask<Net::GuildOpen>(req, take, TellError(onRecv), COVERED);
}

void Guild::Join(int64_t gid, OnRecv onRecv) {
    const auto take = [guild = Lease(this), gid, onRecv](const Net::GuildJoin::Ack& ack) {
        // NORMAL means that the player is in at once, and the caller gets the fetched record. Any
        // other grade is an application, noted with the second at which it lapses; the caller then
        // gets neither error nor reply.
        if (ack.grade == static_cast<int>(GUILD_MEM_GRD::NORMAL)) return guild->Refetch(onRecv);
        Player().WaitGuild().Add(gid, Global::Utils().Secs() + APPLICATION_SECONDS);
        onRecv(nullptr, nullptr);
    };
    Ask<Net::GuildJoin>(Make<Net::GuildJoin::Req>(gid), take, TellError(onRecv), COVERED);
}

bool Guild::IsJoinReq(int64_t gid) const {
    // An application lapses by the clock alone: one made at second 1000 counts until just before
    // 1000 + APPLICATION_SECONDS, though its entry is still in the list.
    return Player().IsLoaded() && Global::Utils().Secs() < Player().WaitGuild().GetOr(gid);
}

void Guild::Out(OnRecv onRecv) {
    const auto take = [guild = Lease(this), onRecv](const Net::GuildOut::Ack&) {
        guild->Init();
        onRecv(nullptr, nullptr);
    };
    Ask<Net::GuildOut>(Make<Net::GuildOut::Req>(), take, TellError(onRecv), COVERED);
}

void Guild::EditMem(int grade, const std::string& uuid, OnRecv onRecv) {
    const auto req = Make<Net::GuildMemEdit::Req>();
    req->grade = grade;
    req->uuid = uuid;
    // The callback travels on with Refetch, so the caller hears of success only when the changed
    // record has arrived.
    const auto take = [guild = Lease(this), onRecv](const Net::GuildMemEdit::Ack&) { guild->Refetch(onRecv); };
    Ask<Net::GuildMemEdit>(req, take, TellMember(onRecv), COVERED);
}

void Guild::EditInfo(Ref<Net::GuildInfoEdit::Req> req, OnRecv onRecv) {
    const auto take = [guild = Lease(this), onRecv](const Net::GuildInfoEdit::Ack&) { guild->Refetch(onRecv); };
    Ask<Net::GuildInfoEdit>(req, take, TellMember(onRecv), COVERED);
}

void Guild::SendInbox(const std::string& title, const std::string& body, OnRecv onRecv) {
    const auto req = Make<Net::GuildInboxSend::Req>();
    req->title = title;
    req->body = body;
    const auto take = [onRecv](Net::GuildInboxSend::Ack& ack) { onRecv(nullptr, &ack); };
    Ask<Net::GuildInboxSend>(req, take, TellMember(onRecv), COVERED);
}

void Guild::Vote(int idx, int value) {
    const auto req = Make<Net::GuildVote::Req>();
    req->idx = idx;
    req->value = value;
    Ask<Net::GuildVote>(req, nullptr);
    // Noted without waiting for the answer; the next record overwrites it with the server's value.
    LastImpeach = Global::Utils().Secs();
}

void Guild::PotionReq() {
    Ask<Net::GuildPotionReq>(Make<Net::GuildPotionReq::Req>(), nullptr);
}

Ref<Net::Guild::Join> Guild::FindMember(const std::string& uuid) const {
    // Null without a record as well as for an unknown uuid, so callers, also those of Self, must
    // check.
    if (!data) return nullptr;
    const auto found = std::ranges::find_if(data->joins, [&](const auto& member) { return member->uuid == uuid; });
    return found == data->joins.end() ? nullptr : *found;
}

Ref<Net::Guild::Join> Guild::Self() const {
    return FindMember(Player().GuildUUID);
}

// The date stays: the server's next record carries it.
void Guild::AddRaidJoinNum(const std::string& uuid) {
    // A local count that holds until the next record replaces the members; an unknown uuid changes
    // nothing.
    if (const auto member = FindMember(uuid)) member->raidNum = member->RaidNum() + 1;
}

}  // namespace App::Data
