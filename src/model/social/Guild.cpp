#include "model/social/Guild.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"

namespace App::Data {
namespace {

using Enum::GUILD_MEM_GRD;

constexpr int64_t APPLICATION_SECONDS = 3 * LocalTime::secondsPerDay;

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

void Guild::Report(const OnRecv& onRecv, const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        AppLogger::OnException(error);
        onRecv(&error, nullptr);
    }
}

void Guild::Refuse(const OnRecv& onRecv, const std::string& result) {
    const GameError error(result);
    onRecv(&error, nullptr);
}

void Guild::Send(Ref<Net::ReqBase> req, Cover cover, Asker asker, const OnRecv& onRecv, Apply apply) {
    const Net::OnNetRecv onReply(this, [=, this](const std::string& result, const std::string& reply, const auto&) {
        if (result == Net::Result::SUCCESS) return Report(onRecv, [&] { apply(reply); });
        if (asker == Asker::MEMBER) CheckAckResult(result);
        Refuse(onRecv, result);
    });
    Report(onRecv, [&] {
        cover == Cover::MODAL ? ApiTrans::Inst().PushSync(req, onReply) : ApiTrans::Inst().Push(req, onReply);
    });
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
    if (!std::exchange(bRefreshInfo, false)) return onRecv(nullptr, nullptr);
    const OnRecv onFailure = [this, onRecv](const std::exception* error, const Ref<Net::AckBase>&) {
        bRefreshInfo = true;
        onRecv(error, nullptr);
    };
    Send(Make<Net::GuildGet::Req>(), Cover::NONE, Asker::MEMBER, onFailure,
         [this, onRecv](const std::string& reply) { TakeRecord(NJson::Decode<Net::GuildGet::Ack>(reply), onRecv); });
}

void Guild::TakeRecord(const Ref<Net::GuildGet::Ack>& ack, const OnRecv& onRecv) {
    Player().SetGuild(ack->guild->gid);
    Player().SetMimic(ack->mimicGid);
    Player().GuildUUID = ack->uuid;
    const bool isFirst = !std::exchange(data, ack->guild);
    data->joins.SortByLv(*data);
    IsMimicReward = ack->bReward == 1;
    LastImpeach = ack->impeach;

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
    const bool sameAccount = std::exchange(loadedUid, Player().Uid()) == Player().Uid();
    if (!sameAccount || (data && data->gid != Player().Guild())) Forget();
    fetchingChat = false;
    nextChatDir = 0;
    if (Player().Guild() <= 0) return;
    Refetch(nullptr);
    GetChatList(chatMap.empty() ? ChatFirstLoad : ChatAfterPush);
}

void Guild::Forget() {
    chatList.clear();
    chatMap.clear();
    lastMid.clear();
    data = nullptr;
    bRefreshInfo = true;
    LastImpeach = 0;
}

void Guild::Init() {
    Forget();
    if (Player().IsLoaded()) Player().SetGuild(0);
    Player().GuildUUID.clear();
    Global::Info().SetGuildMid("");
    Global::Info().ResetGuild();
    MemNotifyEvt.RaiseGuarded("Guild.MemNotifyEvt", static_cast<int>(GUILD_MEM_GRD::QUIT));
}

void Guild::CheckAckResult(const std::string& result) {
    if (result == "__guild_not_joined") Init();
}

void Guild::OnMemNotify(const Ref<Net::GuildMemNotify::Ack>& notify) {
    Guard("Guild.OnMemNotify", [&] {
        const auto grade = static_cast<GUILD_MEM_GRD>(notify->grade);
        if (grade == GUILD_MEM_GRD::QUIT) Init();
        if (grade != GUILD_MEM_GRD::APPROVE) return;
        Player().SetGuild(notify->gid);
        Player().WaitGuild().Clear();
        Refetch([this](const std::exception* error, const Ref<Net::AckBase>&) {
            error ? AppLogger::OnException(*error) : OnMemNotify(static_cast<int>(GUILD_MEM_GRD::APPROVE));
        });
    });
}

void Guild::FindFirst(const std::string& name, int zoneId, OnRecv onRecv) {
    pListReq->name = name;
    pListReq->zoneId = zoneId;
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
    Send(req, Cover::MODAL, Asker::ANYBODY, onRecv, [=, this](const std::string& reply) {
        const auto ack = NJson::Decode<Net::GuildList::Ack>(reply);
        findMap.Set(pageNo, ack->iList);
        onRecv(nullptr, ack);
    });
}

void Guild::SummaryReq(int64_t gid, OnRecv onRecv) {
    Send(Make<Net::GuildSummary::Req>(gid), Cover::MODAL, Asker::ANYBODY, onRecv, [=](const std::string& reply) {
        const auto ack = NJson::Decode<Net::GuildSummary::Ack>(reply);
        ack->guild->joins.SortByLv(*ack->guild);
        onRecv(nullptr, ack);
    });
}

void Guild::OpenReq(Ref<Net::GuildOpen::Req> req, OnRecv onRecv) {
    Send(req, Cover::MODAL, Asker::ANYBODY, onRecv, [=, this](const std::string& reply) {
        Player().Assets().ApplyRemain(NJson::Decode<Net::GuildOpen::Ack>(reply)->remain);
        Refetch(onRecv);
    });
}

void Guild::Join(int64_t gid, OnRecv onRecv) {
    Send(Make<Net::GuildJoin::Req>(gid), Cover::MODAL, Asker::ANYBODY, onRecv, [=, this](const std::string& reply) {
        const int grade = NJson::Decode<Net::GuildJoin::Ack>(reply)->grade;
        if (grade == static_cast<int>(GUILD_MEM_GRD::NORMAL)) return Refetch(onRecv);
        Player().WaitGuild().Add(gid, Global::Utils().Secs() + APPLICATION_SECONDS);
        onRecv(nullptr, nullptr);
    });
}

bool Guild::IsJoinReq(int64_t gid) const {
    return Player().IsLoaded() && Global::Utils().Secs() < Player().WaitGuild().GetOr(gid);
}

void Guild::Out(OnRecv onRecv) {
    Send(Make<Net::GuildOut::Req>(), Cover::MODAL, Asker::ANYBODY, onRecv, [=, this](const std::string&) {
        Init();
        onRecv(nullptr, nullptr);
    });
}

void Guild::EditMem(int grade, const std::string& uuid, OnRecv onRecv) {
    const auto req = Make<Net::GuildMemEdit::Req>();
    req->grade = grade;
    req->uuid = uuid;
    Send(req, Cover::MODAL, Asker::MEMBER, onRecv, [=, this](const std::string&) { Refetch(onRecv); });
}

void Guild::EditInfo(Ref<Net::GuildInfoEdit::Req> req, OnRecv onRecv) {
    Send(req, Cover::MODAL, Asker::MEMBER, onRecv, [=, this](const std::string&) { Refetch(onRecv); });
}

void Guild::SendInbox(const std::string& title, const std::string& body, OnRecv onRecv) {
    const auto req = Make<Net::GuildInboxSend::Req>();
    req->title = title;
    req->body = body;
    Send(req, Cover::MODAL, Asker::MEMBER, onRecv,
         [=](const std::string& reply) { onRecv(nullptr, NJson::Decode<Net::GuildInboxSend::Ack>(reply)); });
}

void Guild::Vote(int idx, int value) {
    const auto req = Make<Net::GuildVote::Req>();
    req->idx = idx;
    req->value = value;
    Guard("Guild.Vote", [&] {
        ApiTrans::Inst().Push(req);
        LastImpeach = Global::Utils().Secs();
    });
}

void Guild::PotionReq() {
    Guard("Guild.PotionReq", [] { ApiTrans::Inst().Push(Make<Net::GuildPotionReq::Req>()); });
}

Ref<Net::Guild::Join> Guild::FindMember(const std::string& uuid) const {
    if (!data) return nullptr;
    const auto found = std::ranges::find_if(data->joins, [&](const auto& member) { return member->uuid == uuid; });
    return found == data->joins.end() ? nullptr : *found;
}

// The date stays: the server's next record carries it.
void Guild::AddRaidJoinNum(const std::string& uuid) {
    if (const auto member = FindMember(uuid)) member->raidNum = member->RaidNum() + 1;
}

}  // namespace App::Data
