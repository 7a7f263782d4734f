#pragma once

#include <cstdint>
#include <deque>
#include <exception>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/json/NJson.h"
#include "net/connection/EventAnnouncer.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/Frame.h"
#include "net/protocol/OnNetRecv.h"
#include "net/protocol/QueueProcess.h"

class WebSocket;

namespace App::Net {

// The client's one line to the game server (docs/connection.md). It connects, logs in, keeps the line alive and sends
// requests one at a time, each up to four times under one id. What the server says unasked goes to ServerNotices.
//
//     ApiTrans::Inst().Push(Make<OpenBox::Req>(101, 1), On(this, &Inventory::OnOpened));
class ApiTrans {
public:
    NESTED_NAMED_ENUM(STATE, INIT, TRY_CONNECT, DISCONNECTED, CONNTECTED);

    static ApiTrans& Inst();
    ApiTrans();
    ~ApiTrans();

    // Queues a request. Without a handler, a failure is logged.
    void Push(Ref<ReqBase> req, OnNetRecv recv = nullptr);
    // The same behind the small connecting panel. While one waits, another is refused with "__waiting_message".
    void PushSync(Ref<ReqBase> req, OnNetRecv recv);
    // Parks a request that is in no hurry: all parked ones leave as one, within a second and before any later push.
    void AddWaitQueue(Ref<ReqBase> req, OnNetRecv recv = nullptr);
    // The parked requests leave without waiting for their second.
    void Flush() { SendWaitQueue(); }
    // Sends at once and waits for nothing; while the line is down, the request is lost.
    void SendPacket(const Ref<ReqBase>& req);

    // A handler's first line: throws the result unless it is empty, "success" or "__expire_api_time".
    static void IfErrorThrowException(const std::string& result);

    // Ready-made handlers: of any request, of InBoxList and of EventGet.
    static void NoResp(const std::string& result, const std::string& reply, const Ref<ReqBase>& req);
    static void InBoxGetResp(const std::string& result, const std::string& reply, const Ref<ReqBase>& req);
    static void EventResp(const std::string& result, const std::string& reply, const Ref<ReqBase>& req);

    void Begin() { bTerminated = hasEnded; }
    void Work();  // once a frame

    // Starts a new connection and drops every waiting request but the purchases of shop goods: they hear that they have
    // expired.
    void Reconnect();
    // The fatal stop: pauses the battle and shows the popup that leads back to the logo.
    void QuitByServer(const std::string& caller, const std::exception& error);
    void QuitByServer(const std::string& caller = {});

    // Handles a result that ends or reloads the session; false when it is no such result.
    bool CheckCriticalResult(const std::string& result);
    void OnRecvMessage(const std::string& text);

    STATE State() const { return _st; }
    bool IsReady() const { return isReady; }  // logged in on the present connection
    bool IsTerminated() const { return bTerminated; }
    // The server or a fatal stop has ended the session, and a popup says so: nobody else need tell the player.
    bool HasEnded() const { return hasEnded; }
    // No request is parked, queued or on its way.
    bool IsIdle() const { return waitQueue.empty() && waitList.empty() && !inFlight; }

    std::string LastError;  // the last critical result
    Event<> OnEventRecv;    // the list of running events was replaced

private:
    // One request in the queue.
    struct WaitMsg : NumberedReq {
        OnNetRecv recv;
        int retry = 0;
        double ttl = 0;  // the real time at which its reply is overdue
    };

    // The connection: ApiTrans.cpp.
    void DoWork();
    void StartAttempt();
    void TryConnect();
    void ServeConnection();
    void Disconnect();
    void AuthRequest();
    void FailAuth(const std::string& reason);
    void LoginResp(const std::string& reply);
    void ReconnectResp(const std::string& reply);
    void BecomeReady(int64_t serverTime);
    void HeardFromServer(int64_t serverTime);
    void CheckHeartBeat();
    void End();
    static void PauseBattle();
    static void EndBusySigns();
    void CountStop();
    void RestartFromLogo();

    // The queue: ApiTransQueue.cpp.
    int64_t AddQueue(Ref<ReqBase> req, OnNetRecv recv);
    int64_t PushNow(Ref<ReqBase> req, OnNetRecv recv);
    bool CanSend() const;
    void Send(const std::string& json);
    void SendWaitPacket();
    void SendWaitQueue();
    void CheckExpireQueue();
    void Dispatch(const AckBase& envelope, const std::string& reply);
    void OnSyncRecv(const OnNetRecv& recv, const std::string& result, const std::string& reply,
                    const Ref<ReqBase>& req);
    void OnRecvWaitQueue(const std::string& result, const std::string& reply, const Ref<ReqBase>& req);
    void DropRequests(std::string_view keptApi);

    // What comes unasked: ApiTransReceive.cpp.
    void OnPush(const std::string& api, const std::string& reply);
    void HeartBeatResp(const std::string& reply);

    std::unique_ptr<WebSocket> client;
    std::optional<Frame> frame;  // made with each connection, from the settings of that moment
    STATE _st = STATE::INIT;
    bool isReady = false;
    bool bTerminated = true;  // nothing runs: before Begin, and once it has ended
    bool hasEnded = false;
    float retryTime = 0;
    int retryCount = 0;    // attempts since the last login
    float connectTTL = 0;  // left for the socket to open, then for the login to be answered
    float heartTime = 0;
    double signOfLife = 0;  // the real time at which the last heartbeat or login left
    bool waitHeartBeat = false;
    Ref<ReqBase> heartBeat;
    int64_t iLastTime = 0;
    std::string sessionKey;
    std::vector<int64_t> errorTime;  // fatal stops, in the device's milliseconds

    int64_t tid;
    std::deque<WaitMsg> waitList;
    std::optional<WaitMsg> inFlight;
    std::vector<NumberedReq> waitQueue;
    std::map<int64_t, OnNetRecv> waitAsync;
    int64_t syncWait = 0;  // the id of the request that holds the connecting panel
    int64_t lastWait = 0;

    EventAnnouncer announcer;
};

}  // namespace App::Net

using App::Net::ApiTrans;
