// The request queue: one request on its way, resends, modal requests and batches.
#include "core/links/Panels.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "engine/base/Time.h"
#include "engine/system/WebSocket.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"

namespace App::Net {
namespace {

constexpr int REPLY_SECONDS = 5;
// That makes four sendings of 5 seconds each, so a request nobody answers expires after some 20
// seconds on an open line.
constexpr int RESENDS = 3;
constexpr int MODAL_SECONDS = 30;
constexpr size_t LONGEST_QUEUE = 50;

// Each handler runs in a guard of its own, so one that throws does not keep the rest of a batch or
// of the dropped requests from hearing.
void Tell(const OnNetRecv& recv, const std::string& result, const std::string& reply, const NumberedReq& sent) {
    Guard(sent.req->api, [&] { recv(result, reply, sent.Stamped()); });
}

}  // namespace

void ApiTrans::IfErrorThrowException(const std::string& result) {
    if (result.empty() || result == Result::SUCCESS || result == Result::EXPIRED) return;
    // OnRecvMessage() has tested the result of the envelope, but not those of the single requests
    // inside a batch; a critical one among them takes effect here.
    Inst().CheckCriticalResult(result);
    throw GameError(result);
}

void ApiTrans::NoResp(const std::string& result, const std::string&, const Ref<ReqBase>&) {
    IfErrorThrowException(result);
}

void ApiTrans::Push(Ref<ReqBase> req, OnNetRecv recv) {
    // Tell() calls the handler without a test, so a missing one must be replaced here.
    PushNow(std::move(req), recv ? std::move(recv) : NoResp);
}

int64_t ApiTrans::PushNow(Ref<ReqBase> req, OnNetRecv recv) {
    // Parked requests were asked for earlier, so their batch enters the queue ahead of the new
    // one.
    SendWaitQueue();
    const int64_t id = AddQueue(std::move(req), std::move(recv));
    // The request is queued by now, so a failed send need not reach the caller: the frame loop
    // tries again.
    Guard("ApiTrans.Push", [&] { SendWaitPacket(); });
    return id;
}

void ApiTrans::PushSync(Ref<ReqBase> req, OnNetRecv recv) {
    const int64_t now = Global::Utils().Secs();
    // The refusal reaches the handler within this very call. With a request from second 100 still
    // waiting, one at 129 is refused, while one at 130 goes out and takes over the panel.
    if (syncWait && now - lastWait < MODAL_SECONDS) return recv(Result::WAITING, {}, req);

    Guard("ApiTrans.PushSync", [] { Core::Panels::Inst().Show(Enum::UI_PANEL::SMALL_CONNECTING_PANEL); });
    lastWait = now;
    // PushNow() queues and sends but hands out no answers, so syncWait holds the id before
    // OnSyncRecv() can compare it.
    syncWait = PushNow(req, [this, recv](const auto&... answer) { OnSyncRecv(recv, answer...); });
}

void ApiTrans::OnSyncRecv(const OnNetRecv& recv, const std::string& result, const std::string& reply,
                          const Ref<ReqBase>& req) {
    // The wait ends before the handler runs, so that it may send the next modal request.
    const bool heldPanel = req->tid == syncWait;
    if (heldPanel) syncWait = 0;
    Guard(req->api, [&] { recv(result, reply, req); });
    // The panel stays when the handler has just sent another modal request. A late answer to a
    // request that was taken over leaves it alone too.
    if (heldPanel && !syncWait) Core::Panels::Inst().End(Enum::UI_PANEL::SMALL_CONNECTING_PANEL);
}

void ApiTrans::AddWaitQueue(Ref<ReqBase> req, OnNetRecv recv) {
    // This id is the request's own; the batch gets another in AddQueue(). OnRecvWaitQueue() finds
    // the answers by the ids given here.
    const NumberedReq parked{std::move(req), ++tid};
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
        // Extracting removes the handler before it is called, so it hears once. Requests parked
        // without a handler are skipped.
        const auto waiting = waitAsync.extract(item.tid);
        if (!waiting) continue;

        if (const std::string* answer = ack ? ack->pAck.Find(item.tid) : nullptr) {
            const auto own = NJson::Decode<AckBase>(*answer);
            Tell(waiting.mapped(), own && !own->result.empty() ? own->result : result, *answer, item);
        } else {
            // A batch that succeeded without an answer for this request leaves its outcome
            // unknown, so the handler hears that it expired. If the whole batch failed, it hears
            // that result.
            Tell(waiting.mapped(), result == Result::SUCCESS ? Result::EXPIRED : result, {}, item);
        }
    }
}

int64_t ApiTrans::AddQueue(Ref<ReqBase> req, OnNetRecv recv) {
    req->tid = ++tid;
    waitList.push_back({{std::move(req), tid}, std::move(recv)});
    return tid;
}

bool ApiTrans::CanSend() const {
    // The state comes first, because the client is null in INIT and DISCONNECTED.
    return _st == STATE::CONNTECTED && client->IsConnected();
}

void ApiTrans::Send(const std::string& json) {
    client->SendString(frame->Encode(json));
}

void ApiTrans::SendPacket(const Ref<ReqBase>& req) {
    if (!CanSend()) return;
    signOfLife = Time::Real();
    Send(NJson::Encode(req));
}

void ApiTrans::SendWaitPacket() {
    if (inFlight || waitList.empty() || !CanSend()) return;

    // Sent before it leaves the queue, so an exception here keeps it in front for the next try.
    Send(NJson::Encode(waitList.front().Stamped()));
    WaitMsg sent = std::move(waitList.front());
    waitList.pop_front();
    if (sent.req->IgnoreQueue()) return;
    sent.ttl = Time::Real() + REPLY_SECONDS;
    inFlight = std::move(sent);
}

void ApiTrans::CheckExpireQueue() {
    if (inFlight && inFlight->ttl <= Time::Real()) {
        WaitMsg overdue = *std::exchange(inFlight, std::nullopt);
        // The resend keeps its id and goes to the front, ahead of younger requests. The slot is
        // already empty, so a handler told of the expiry may push at once.
        if (overdue.retry++ < RESENDS)
            waitList.push_front(std::move(overdue));
        else
            Tell(overdue.recv, Result::EXPIRED, {}, overdue);
    }

    if (waitList.size() > LONGEST_QUEUE) {
        AppLogger::Error("CheckExpireQueue. retryCount.{0}, waitList.Count:{1}", retryCount, waitList.size());
        ServerNotices::Inst().ReloadWanted();
    }
}

void ApiTrans::Dispatch(const AckBase& envelope, const std::string& reply) {
    // A second answer to a request that was sent twice finds another id or none in flight, and is
    // dropped.
    if (!inFlight || inFlight->tid != envelope.tid) return;
    const WaitMsg answered = *std::exchange(inFlight, std::nullopt);
    Tell(answered.recv, envelope.result, reply, answered);
}

// Nobody knows what became of a dropped request that was on its way, so each hears that it expired.
void ApiTrans::DropRequests(std::string_view keptApi) {
    std::vector<WaitMsg> dropped;
    // The one in flight is dropped whatever its api; keptApi spares only those in waitList.
    // Handlers hear after the sorting, so what they push anew is not swept up with the old.
    if (inFlight) dropped.push_back(*std::exchange(inFlight, std::nullopt));
    for (WaitMsg& waiting : std::exchange(waitList, {})) {
        if (waiting.req->api == keptApi)
            waitList.push_back(std::move(waiting));
        else
            dropped.push_back(std::move(waiting));
    }
    for (const WaitMsg& message : dropped) Tell(message.recv, Result::EXPIRED, {}, message);
    syncWait = 0;  // also when that one is kept: whoever asks next may cover the screen
}

}  // namespace App::Net
