// The connection: attempts, login, heartbeat, restart and the fatal stop.
#include "net/connection/ApiTrans.h"

#include "core/links/Panels.h"
#include "core/links/Popups.h"
#include "core/links/RunningBattle.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/settings/Const.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Prefs.h"
#include "engine/system/WebSocket.h"
#include "engine/widgets/Input.h"
#include "net/connection/ServerNotices.h"
#include "net/operations/Session.h"
#include "tables/texts/UIText.h"

namespace App::Net {
namespace {

// Loaded into connectTTL when an attempt starts. LOGIN_TIMEOUT replaces it once the socket opens,
// so one attempt may last up to 5 + 5 seconds.
constexpr float CONNECT_TIMEOUT = 5;
constexpr float LOGIN_TIMEOUT = 5;
constexpr float RETRY_DELAY = 3;
// Disconnect() stops for good when retryCount exceeds this: failures 1 and 2 wait RETRY_DELAY and
// try again, failure 3 ends the session.
constexpr int RETRIES = 2;
// StartAttempt() counts before it tries, so from -1 the attempts are numbered 0, 1, 2 and 3, and
// the fourth failure is the fatal one.
constexpr int ONE_ATTEMPT_MORE = -1;  // where the count begins after a fatal stop
constexpr float HEARTBEAT_INTERVAL = 5;
constexpr int64_t RECENT_STOP_MILLISECONDS = 300'000;
constexpr int STOPS_BEFORE_INQUIRY = 3;

std::string WhyClosed(const WebSocket& socket) {
    const std::string error = socket.Error();
    return error.empty() ? "closed_by_server" : error;
}

// An error counts as a break even while the socket does not yet report itself closed.
bool IsBroken(const WebSocket& socket) {
    return socket.IsClosed() || !socket.Error().empty();
}

Ref<ClientLogin::Req> MakeLogin() {
    // The callback writes to the global settings and the login below reads them, so an id that
    // arrives after this call has returned goes out with a later login.
    Device::Inst().RequestAdvertisingId(
        [](const std::string& id, bool tracking, const std::string&) { Global::Info().ADID = tracking ? id : ""; });

    const Device::Facts& device = Device::Inst().facts;
    auto login = Make<ClientLogin::Req>();
    login->osVersion = device.operatingSystem;
    login->market = Const::Market();
    login->appKey = Const::AppKey();
    login->userKey = Global::Info().UserKey();
    login->model = device.model;
    login->deviceId = device.uniqueId;
    login->adid = Global::Info().ADID;
    login->version = Const::FullVersion();
    login->language = Global::Info().Language;
    return login;
}

}  // namespace

ApiTrans& ApiTrans::Inst() {
    return Service<ApiTrans>();
}

// Request ids start at the current second times 1000, so a later start begins above the ids of an
// earlier one unless that used more than a thousand a second on average.
ApiTrans::ApiTrans() : heartBeat(Make<HeartBeat::Req>()), tid(Global::Utils().Secs() * 1000) {}

// Defined here, where WebSocket is a complete type: the header only declares it, and unique_ptr
// needs the whole type to delete the client.
ApiTrans::~ApiTrans() = default;

// The announcer runs on while the line is stopped; only the connection depends on bTerminated.
void ApiTrans::Work() {
    announcer.Step(Time::Delta());
    if (!bTerminated) Guard("ApiTrans", [&] { DoWork(); });
}

// Takes at most one message a frame. A frame that has one runs no state step, so its time is not
// taken off connectTTL, retryTime or heartTime.
void ApiTrans::DoWork() {
    // First, so that what the server said before it closed still counts.
    if (const auto text = client ? client->RecvString() : std::nullopt) return OnRecvMessage(*text);

    switch (_st) {
        case STATE::INIT: return StartAttempt();
        case STATE::TRY_CONNECT: return TryConnect();
        case STATE::CONNTECTED: return ServeConnection();
        case STATE::DISCONNECTED:
            if (retryTime <= 0) _st = STATE::INIT;
            retryTime -= Time::Delta();
    }
}

void ApiTrans::StartAttempt() {
    ++retryCount;
    // An address or key that cannot be used is a failed attempt, not an error in every frame.
    const bool made = Guard("ApiTrans", [&] {
        frame.emplace();
        client = std::make_unique<WebSocket>(Global::Info().URL);
    });
    if (!made) return Disconnect();

    connectTTL = CONNECT_TIMEOUT;
    AppLogger::Debug("client.Connecting...");
    _st = STATE::TRY_CONNECT;
}

void ApiTrans::TryConnect() {
    client->Connect();
    if (IsBroken(*client)) {
        AppLogger::Warn("client.ConnectionFailed({0})... error:{1}", retryCount, WhyClosed(*client));
        Disconnect();
    } else if (client->IsConnected()) {
        // The same counter now limits the wait for the login's answer; ServeConnection() counts it
        // down.
        connectTTL = LOGIN_TIMEOUT;
        // Set before AuthRequest(), because CanSend() demands this state and SendPacket() would
        // otherwise drop the login silently.
        _st = STATE::CONNTECTED;
        AppLogger::Debug("client.Connected...");
        AuthRequest();
    } else if ((connectTTL -= Time::Delta()) < 0) {
        AppLogger::Warn("client.Timeout to try connection... retryCount:{0}", retryCount);
        Disconnect();
    }
}

void ApiTrans::ServeConnection() {
    if (IsBroken(*client)) {
        AppLogger::Warn("client.Disconnected... error:{0}", WhyClosed(*client));
        return Disconnect();
    }
    if (!isReady && (connectTTL -= Time::Delta()) < 0) return FailAuth("no answer");

    if (isReady) {
        CheckHeartBeat();
        SendWaitPacket();
    }
    // Runs in the first frame of a new second, so requests parked within the same second leave as
    // one batch.
    if (const int64_t now = Global::Utils().Secs(); now != std::exchange(iLastTime, now)) SendWaitQueue();
    CheckExpireQueue();
}

// waitList and inFlight outlive the connection: what was queued goes out on the next one, and an
// unanswered request is sent again there once its time is up.
void ApiTrans::Disconnect() {
    client.reset();
    retryTime = RETRY_DELAY;
    isReady = false;
    _st = STATE::DISCONNECTED;
    if (retryCount > RETRIES) QuitByServer({}, GameError(Text::Format("retryCount:{0}", retryCount)));
}

void ApiTrans::AuthRequest() {
    // A session is resumed only when the last login left a key and its reply had uid 1. Anything
    // else takes a full login.
    if (sessionKey.empty() || !Global::Info().IsAllocMem) return SendPacket(MakeLogin());

    auto reconnect = Make<ClientReconnect::Req>();
    reconnect->session = sessionKey;
    SendPacket(reconnect);
}

// An open socket without a login is worth nothing: it counts as a failed attempt.
void ApiTrans::FailAuth(const std::string& reason) {
    // A refusal that arrives once the line is logged in does not bring it down.
    if (isReady) return;
    AppLogger::Warn("client.ConnectionFailed({0})... error:{1}", retryCount, reason);
    Disconnect();
}

void ApiTrans::LoginResp(const std::string& reply) {
    const auto ack = NJson::Decode<ClientLogin::Ack>(reply);
    // A refused login leaves before anything is stored, so the settings and the session key stay
    // as they were.
    if (ack->result != Result::SUCCESS) return FailAuth(Text::Format("{0} : {1}", ack->api, ack->result));

    Global::CInfo& info = Global::Info();
    info.TableVersion = ack->table;
    if (Files::IsPlainName(ack->language)) info.Language = ack->language;  // it names folders
    info.CDN = ack->cdn;
    info.Etc = ack->etc;
    if (const std::string address = ack->etc.GetOr("email"); !address.empty())
        Prefs::SetString("SupportEmail", address);
    info.IsAllocMem = ack->uid == 1;
    info.Agreement = ack->agreement == 1;
    sessionKey = ack->session;
    // Comes before the notices, so that their listeners already find IsReady() true.
    BecomeReady(ack->serverTime);
    ServerNotices::Inst().LoggedIn();
    ServerNotices::Inst().ReloadWanted.RaiseGuarded("Reload");  // in mid-game nobody knows who has played meanwhile
    AppLogger::Debug("AuthResp.ClientLogin. success");
}

void ApiTrans::ReconnectResp(const std::string& reply) {
    const auto ack = NJson::Decode<ClientReconnect::Ack>(reply);
    if (ack->result != Result::SUCCESS) {
        sessionKey.clear();  // the next attempt logs in anew
        return FailAuth(Text::Format("{0} : {1}", ack->api, ack->result));
    }

    // A resumed session goes on where it was, so unlike LoginResp() this stores no settings and
    // asks for no reload.
    BecomeReady(ack->serverTime);
    AppLogger::Debug("AuthResp.ClientReconnect. success");
}

void ApiTrans::BecomeReady(int64_t serverTime) {
    HeardFromServer(serverTime);
    isReady = true;
    // The count returns to 0 only here: a socket that opens but is never let in still counts
    // toward the fatal stop.
    retryCount = 0;
}

// signOfLife is when the heartbeat or login left. If it was sent at real time 100 and the answer
// is handled at 107, serverTime is passed on with an age of 7 seconds.
void ApiTrans::HeardFromServer(int64_t serverTime) {
    heartTime = HEARTBEAT_INTERVAL;
    waitHeartBeat = false;

    // The answer may have been long on its way, or have lain here while the phone was locked.
    Global::Utils().SetServerTime(serverTime, ToInt64(Time::Real() - signOfLife));
}

// When a beat falls due and the last one still has no answer, the socket is closed, so a dead line
// shows about 10 seconds after the last answer. Ordinary replies do not clear waitHeartBeat; only
// HeardFromServer() does.
void ApiTrans::CheckHeartBeat() {
    heartTime -= Time::Delta();
    // heartTime runs on below zero while OffPauseTime is 1 or more, so a beat that fell due
    // meanwhile is handled in the first frame after.
    if (heartTime > 0 || Global::Info().OffPauseTime >= 1) return;

    if (waitHeartBeat) {
        // The state is left alone here: ServeConnection() disconnects in a later frame, once it
        // finds the socket broken.
        client->Close();
        AppLogger::Warn("CheckHeartBeat. Closed by HeartBeat timeout");
    }
    heartTime = HEARTBEAT_INTERVAL;
    waitHeartBeat = true;
    SendPacket(heartBeat);
}

void ApiTrans::Reconnect() {
    client.reset();
    isReady = false;
    // Must come before DropRequests(): a handler told there may push anew, and with the state
    // still CONNTECTED, CanSend() would reach for the client that is gone.
    _st = STATE::INIT;
    DropRequests("_shop_buy_goods");
    AppLogger::Debug("ApiTrans.Reconnect({0})", waitList.size());
}

void ApiTrans::QuitByServer(const std::string& caller, const std::exception& error) {
    AppLogger::OnException(error);
    QuitByServer(caller);
}

void ApiTrans::QuitByServer(const std::string& caller) {
    // The line stops before anything below can fail, so an error on the way to the popup cannot
    // let it run on.
    End();
    retryCount = ONE_ATTEMPT_MORE;
    Guard(caller.empty() ? "QuitByServer" : caller, [&] {
        PauseBattle();
        CountStop();
        EndBusySigns();
        Core::Panels::Inst().Show(Core::MessageOpening{.state = Enum::POPUP_STATE::ERROR,
                                                       .text = Util::UIText("UI_ETC_153"),
                                                       .action = [] { Inst().RestartFromLogo(); },
                                                       .actsByItself = true});
    });
}

void ApiTrans::End() {
    // bTerminated halts DoWork(), and hasEnded makes Begin() leave it halted until
    // RestartFromLogo() clears both.
    bTerminated = hasEnded = true;
}

void ApiTrans::PauseBattle() {
    try {
        Core::RunningBattle::Inst().Pause(Core::Pauser::GAME);
    } catch (const std::exception&) {
        // A stop goes ahead also when there is no battle that could pause.
    }
}

// No answer ends these signs any more, and they would cover or hold up the message that ends the session.
void ApiTrans::EndBusySigns() {
    for (const auto sign : {Enum::UI_PANEL::CONNECTING_PANEL, Enum::UI_PANEL::SMALL_CONNECTING_PANEL})
        Core::Panels::Inst().End(sign);
}

void ApiTrans::CountStop() {
    const int64_t now = Device::Inst().UnixMilliseconds();
    const auto recent =
        std::ranges::count_if(errorTime, [&](int64_t stop) { return now - stop < RECENT_STOP_MILLISECONDS; });
    AppLogger::Debug("ApiTrans.QuitByServer. Total:{0}, Now:{1}", errorTime.size(), recent);
    if (Input::IsLeftAlone()) return;  // nobody is there to write to the support
    // The present stop is not in recent: with 0 to 3 earlier ones inside five minutes it is only
    // recorded, with 4 it raises the inquiry.
    if (recent <= STOPS_BEFORE_INQUIRY) return errorTime.push_back(now);
    errorTime.clear();
    ServerNotices::Inst().InquiryWanted.RaiseGuarded("InitInquiry");
}

void ApiTrans::RestartFromLogo() {
    // First, as a lost answer asks for no reload while the line counts as ended: the start loads the account anyway.
    DropRequests({});
    // The state goes on from where the stop left it: after too many failed attempts that is
    // DISCONNECTED, with RETRY_DELAY still to run.
    bTerminated = hasEnded = false;
    Core::Panels::Inst().LoadScene("Logo", true);
}

}  // namespace App::Net
