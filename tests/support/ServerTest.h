#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/settings/CInfo.h"
#include "engine/base/Time.h"
#include "engine/system/Files.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/AccountState.h"
#include "net/operations/SignIn.h"
#include "practice/Host.h"
#include "practice/account/Player.h"
#include "practice/outside/Outside.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

// An engine with the game's tables and a practice server beside it, which uses the same tables; the client has not
// connected yet. Every frame steps the connection, and what was sent in one frame is answered in the next.
class OfflineServerTest : public EngineTest {
protected:
    static constexpr int64_t START = 1'798'772'400;  // Friday, 1 January 2027, noon in the server's zone

    OfflineServerTest();
    ~OfflineServerTest() override;

    // Steps until the condition holds. False when it still does not after so many seconds of the game.
    static bool StepUntil(const std::function<bool()>& condition, double seconds = 30);

    // Until every request has had its answer.
    static void Settle();

    // Sends a request and waits for its reply, which may hold nothing but a refusal in `result`.
    template <class Operation>
    static Ref<typename Operation::Ack> Ask(const Ref<typename Operation::Req>& req) {
        const auto ack = Make<typename Operation::Ack>();
        Exchange(req, ack);
        return ack;
    }

    // The same with the request's members as JSON: Ask<OpenBox>(R"({"boxID": 101, "count": 1})").
    template <class Operation>
    static Ref<typename Operation::Ack> Ask(std::string_view members = "{}") {
        const auto req = Make<typename Operation::Req>();
        Json::DecodeInto<App::Net::ReqBase>(members, *req);
        return Ask<Operation>(req);
    }

    static void Connect();

    // Connects, makes an account unless the device has one, and fetches it.
    static Ref<App::Net::Account> SignIn();

    // A copy of the account as the server has it now; change it there with server.Edit(...).
    static Ref<App::Net::Account> FetchAccount();

    // A new engine on the same files, not connected yet. The server runs on.
    void RestartClient();

    Practice::Host host{{.startTime = START, .ownTables = false}, Practice::Host::Way::DIRECT};
    Practice::Server& server = host.server;
    Practice::Outside outside;    // the stand-ins for sign-in, stores, videos and notices
    bool stepsConnection = true;  // turn it off where a game manager does that

private:
    static void Exchange(const Ref<App::Net::ReqBase>& req, const Ref<App::Net::AckBase>& ack);
    void SetUpClient();
};

// The same with a client that is signed in to a new account.
class ServerTest : public OfflineServerTest {
protected:
    ServerTest();

    // Prepares the account at the server, and fetches it again into `account`.
    void Arrange(std::function<void(Practice::Player&)> edit);

    // A table of requests: each answer, and the one that was expected.
    using Answers = std::vector<std::pair<std::string, std::string>>;
    static void Check(const Answers& answers);
    template <class Operation>
    static std::string Result(std::string_view members) {
        return Ask<Operation>(members)->result;
    }

    Ref<App::Net::Account> account;
};
