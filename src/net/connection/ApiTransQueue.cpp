// The request queue: one request on its way, resends, modal requests and batches.
#include "core/links/Application.h"
#include "core/links/Panels.h"
#include "core/links/Player.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "engine/base/Time.h"
#include "engine/system/WebSocket.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"
#include "net/operations/Overtaking.h"

namespace App::Net {
namespace {

constexpr int REPLY_SECONDS = 5;
constexpr int RESENDS = 3;
constexpr int MODAL_SECONDS = 30;
constexpr size_t LONGEST_QUEUE = 50;
constexpr int64_t SECONDS_TRUE_FOR_OTHERS = 300;

void Tell(const OnNetRecv& recv, const std::string& result, const std::string& reply, const NumberedReq& sent) {
    Guard(sent.req->api, [&] { recv(result, reply, sent.Stamped()); });
}

// Most handlers of an expired or refused batched request stumble over the reply that is not there; that is no news.
void TellQuietly(const OnNetRecv& recv, const std::string& result, const std::string& reply, const NumberedReq& sent) {
    try {
        recv(result, reply, sent.Stamped());
    } catch (const std::exception&) {
    }
}

}  // namespace

void ApiTrans::IfErrorThrowException(const std::string& result) {
    if (result.empty() || result == Result::SUCCESS || result == Result::EXPIRED) return;
    Inst().CheckCriticalResult(result);
    throw GameError(result);
}

void ApiTrans::NoResp(const std::string& result, const std::string&, const Ref<ReqBase>&) {
    IfErrorThrowException(result);
}

void ApiTrans::Push(Ref<ReqBase> req, OnNetRecv recv) {
    Guard("ApiTrans.Push", [&] {
        SendWaitQueue();
        AddQueue(std::move(req), recv ? std::move(recv) : NoResp);
        SendWaitPacket();
    });
}

void ApiTrans::PushSync(Ref<ReqBase> req, OnNetRecv recv) {
    const int64_t now = Global::Utils().Secs();
    if (syncWait && now - lastWait < MODAL_SECONDS) return recv(Result::WAITING, {}, req);

    try {
        Core::Panels::Inst().Show(Enum::UI_PANEL::SMALL_CONNECTING_PANEL);
        SendWaitQueue();
        syncWait = AddQueue(req, [this, recv](const auto&... answer) { OnSyncRecv(recv, answer...); });
        lastWait = now;
    } catch (const std::exception& error) {
        EndSyncWait();
        return recv(error.what(), {}, req);
    }
    Guard("ApiTrans.PushSync", [&] { SendWaitPacket(); });
}

void ApiTrans::OnSyncRecv(const OnNetRecv& recv, const std::string& result, const std::string& reply,
                          const Ref<ReqBase>& req) {
    // The wait ends before the handler runs, so that it may send the next modal request.
    const bool heldPanel = req->tid == syncWait;
    if (heldPanel) syncWait = 0;
    Guard(req->api, [&] { recv(result, reply, req); });
    if (heldPanel && !syncWait) EndSyncWait();
}

void ApiTrans::EndSyncWait() {
    syncWait = 0;
    Core::Panels::Inst().End(Enum::UI_PANEL::SMALL_CONNECTING_PANEL);
}

void ApiTrans::AddWaitQueue(Ref<ReqBase> req, OnNetRecv recv) {
    const NumberedReq parked{std::move(req), ++tid};
    // It would take the whole batch with it.
    if (NJson::Encode(parked).empty()) return TellQuietly(recv, Result::UNENCODABLE, {}, parked);

    waitQueue.push_back(parked);
    if (recv) waitAsync[parked.tid] = std::move(recv);
}

void ApiTrans::SendWaitQueue() {
    if (waitQueue.empty()) return;
    auto batch = Make<QueueProcess::Req>();
    batch->pList = std::exchange(waitQueue, {});
    AddQueue(batch, [this](const auto&... answer) { OnRecvWaitQueue(answer...); });
}

void ApiTrans::OnRecvWaitQueue(const std::string& result, const std::string& reply, const Ref<ReqBase>& req) {
    const auto ack = reply.empty() ? nullptr : NJson::Decode<QueueProcess::Ack>(reply);
    for (const NumberedReq& item : req.As<QueueProcess::Req>()->pList) {
        const auto waiting = waitAsync.extract(item.tid);
        if (!waiting) continue;

        if (const std::string* answer = ack ? ack->pAck.Find(item.tid) : nullptr) {
            const auto own = NJson::Decode<AckBase>(*answer);
            TellQuietly(waiting.mapped(), own && !own->result.empty() ? own->result : result, *answer, item);
        } else {
            TellQuietly(waiting.mapped(), result == Result::SUCCESS ? Result::EXPIRED : result, {}, item);
        }
    }
}

int64_t ApiTrans::AddQueue(Ref<ReqBase> req, OnNetRecv recv) {
    req->tid = ++tid;
    waitList.push_back({{std::move(req), tid}, std::move(recv), countsFrom.value_or(Global::Utils().Secs())});
    return tid;
}

void ApiTrans::CountFrom(int64_t second, const Action& push) {
    countsFrom = second;
    Guard("ApiTrans.CountFrom", push);
    countsFrom.reset();
}

// Whoever logs in anew in mid-game may have to load the account before anything else is told.
bool ApiTrans::IsHeldBack() const {
    return !isReady && !CanResume() && Core::Player::Inst().IsLoaded();
}

bool ApiTrans::CanSend() const {
    return _st == STATE::CONNTECTED && client->IsConnected();
}

void ApiTrans::Send(const std::string& json) {
    client->SendString(frame->Encode(json));
}

void ApiTrans::SendPacket(const Ref<ReqBase>& req) {
    if (!CanSend()) return;
    signOfLife = Time::Real();
    if (const std::string json = NJson::Encode(req); !json.empty()) Send(json);
}

bool ApiTrans::IsLastCall() const {
    const Global::CUtils& clock = Global::Utils();
    return clock.IsDayEnding() && (IsIdle() || clock.IsDayEnding(2));
}

// A sign of life tells them, too: it would else begin a new day for the account ahead of a request of the day before.
int64_t ApiTrans::Behind() const {
    if (!inFlight && waitList.empty()) return 0;
    return std::max<int64_t>(0, Global::Utils().Secs() - (inFlight ? *inFlight : waitList.front()).asked);
}

void ApiTrans::SendWaitPacket() {
    if (inFlight || waitList.empty() || !CanSend() || IsHeldBack()) return;

    waitList.front().req->late = Behind();
    const std::string json = NJson::Encode(waitList.front().Stamped());
    if (!json.empty()) Send(json);
    WaitMsg head = std::move(waitList.front());
    waitList.pop_front();

    if (json.empty()) {
        Tell(head.recv, Result::UNENCODABLE, {}, head);
    } else if (!head.req->IgnoreQueue()) {
        head.ttl = Global::Utils().Secs() + REPLY_SECONDS;
        inFlight = std::move(head);
    }
}

void ApiTrans::SendAhead() {
    SendWaitQueue();
    SendWaitPacket();
    if (!CanSend() || IsHeldBack()) return;
    const auto send = [&](const WaitMsg& message) {
        if (!MayOvertake(message.req->api)) return;
        message.req->late = Behind();  // those that it overtakes count for no later second
        Send(NJson::Encode(message.Stamped()));
    };
    if (inFlight) send(*inFlight);  // it may have been lost
    std::ranges::for_each(waitList, send);
}

void ApiTrans::CheckExpireQueue() {
    if (inFlight && inFlight->ttl <= Global::Utils().Secs()) {
        WaitMsg overdue = *std::exchange(inFlight, std::nullopt);
        if (overdue.retry++ < RESENDS)
            waitList.push_front(std::move(overdue));
        else
            TellQuietly(overdue.recv, Result::EXPIRED, {}, overdue);
    }

    // During a reload it gets shorter by itself.
    if (waitList.size() > LONGEST_QUEUE && !Core::Application::Inst().IsReloading()) {
        AppLogger::Error("CheckExpireQueue. retryCount.{0}, waitList.Count:{1}", retryCount, waitList.size());
        ServerNotices::Inst().ReloadWanted();
    }
}

void ApiTrans::Dispatch(const AckBase& envelope, const std::string& reply) {
    if (!inFlight || inFlight->tid != envelope.tid) return;
    const WaitMsg answered = *std::exchange(inFlight, std::nullopt);
    answeredSession = sessionKey;
    Tell(answered.recv, envelope.result, reply, answered);
}

void ApiTrans::ForgetRequests() {
    SendWaitQueue();
    DropRequests([](const WaitMsg& message) { return message.ttl == 0 && message.req->api == "_shop_buy_goods"; });
}

// What was on its way is asked again ahead of those behind it, as if for the first time. But nobody means to open or
// call off a raid hours later, when others have fought on.
void ApiTrans::KeepRequests() {
    SendWaitQueue();
    if (inFlight) inFlight->retry = 0;
    const int64_t oldest = Global::Utils().Secs() - SECONDS_TRUE_FOR_OTHERS;
    DropRequests([=](const WaitMsg& message) { return !ConcernsOthers(message.req->api) || message.asked > oldest; });
}

// Nobody knows what became of a dropped request that was on its way, so each hears that it expired.
void ApiTrans::DropRequests(const std::function<bool(const WaitMsg&)>& isKept) {
    if (inFlight) waitList.push_front(*std::exchange(inFlight, std::nullopt));
    std::vector<WaitMsg> dropped;
    for (WaitMsg& waiting : std::exchange(waitList, {})) {
        if (isKept(waiting))
            waitList.push_back(std::move(waiting));
        else
            dropped.push_back(std::move(waiting));
    }
    for (const WaitMsg& message : dropped) TellQuietly(message.recv, Result::EXPIRED, {}, message);
}

}  // namespace App::Net
