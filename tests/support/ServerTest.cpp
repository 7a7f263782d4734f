/*
 * Drives a client and a practice server in one process by stepping the frame loop until a
 * condition holds. Requests go out through Exchange, whose callback fills in the answer while
 * StepUntil runs the frames. The constructor and RestartClient share SetUpClient, since tables,
 * attachments and loop handlers must be set up again for each new engine.
 */
#include "tests/support/ServerTest.h"

using namespace App::Net;

OfflineServerTest::OfflineServerTest() {
    SetUpClient();
}

OfflineServerTest::~OfflineServerTest() {
    engine.reset();  // the game still calls the stand-ins while it ends
}

void OfflineServerTest::SetUpClient() {
    TestTables::UseWorld();
    host.Attach();
    outside.Attach(&server);
    Loop::At(Loop::Phase::INPUT).Add([this] {
        if (stepsConnection) ApiTrans::Inst().Work();
    });
}

bool OfflineServerTest::StepUntil(const std::function<bool()>& condition, double seconds) {
    // The condition is tested before the first step, so one that already holds costs no frame.
    for (const double end = Time::Real() + seconds; !condition(); Loop::Step())
        if (Time::Real() >= end) return false;
    return true;
}

void OfflineServerTest::Settle() {
    EXPECT_TRUE(StepUntil([] { return ApiTrans::Inst().IsIdle(); })) << "requests still wait";
}

void OfflineServerTest::Exchange(const Ref<ReqBase>& req, const Ref<AckBase>& ack) {
    ApiTrans::Inst().Push(req, [ack](const std::string& result, const std::string& reply, const auto&) {
        if (!reply.empty()) Json::DecodeInto(reply, *ack);
        // Set last, because Exchange waits for a non-empty result, and so the connection's own
        // verdict replaces one read from the reply.
        ack->result = result;
    });
    EXPECT_TRUE(StepUntil([&] { return !ack->result.empty(); })) << "no answer to " << req->api;
}

void OfflineServerTest::Connect() {
    ApiTrans::Inst().Begin();
    EXPECT_TRUE(StepUntil([] { return ApiTrans::Inst().IsReady(); })) << "no login";
}

Ref<Account> OfflineServerTest::SignIn() {
    Connect();
    if (!Global::Info().IsAllocMem) {
        Global::Info().SaveUserKey(Ask<DeviceLogin>()->userKey);
        Global::Info().IsAllocMem = true;
    }
    return FetchAccount();
}

Ref<Account> OfflineServerTest::FetchAccount() {
    return Ask<AccountGet>()->account;
}

void OfflineServerTest::RestartClient() {
    // Taken before emplace destroys the old engine, so that the new one finds the same saved
    // files.
    const auto files = Files::Shared();
    engine.emplace();
    ListenToLog();
    Files::Use(files);
    SetUpClient();
}

ServerTest::ServerTest() : account(SignIn()) {
    // Drops the requests of the sign-in, so a test finds only its own in the journal.
    server.journal.Clear();
}

void ServerTest::Arrange(std::function<void(Practice::Player&)> edit) {
    server.Edit(std::move(edit));
    account = FetchAccount();
}

void ServerTest::Check(const Answers& answers) {
    for (size_t i = 0; i < answers.size(); ++i) EXPECT_EQ(answers[i].first, answers[i].second) << "case " << i;
}
