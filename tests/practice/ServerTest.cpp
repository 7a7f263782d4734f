/*
 * Tests what the server does besides single game rules: events that fall due, accounts that move
 * between devices, lines that break, and files it serves and saves. The first tests use the server
 * of the ServerTest fixture and move its clock by hand. Those on SocketsTest run a Host with real
 * sockets in a temporary folder, and wait with StepUntil because answers arrive in their own time.
 * The client side is shared state reached through ApiTrans, Global and Files, so tests that play a
 * new device exchange the files first and then restart the client.
 */
#include "tests/support/ServerTest.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/resource.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/base/Numbers.h"
#include "engine/system/DiskFiles.h"
#include "engine/system/FolderLock.h"
#include "engine/system/Http.h"
#include "net/operations/Session.h"
#include "net/operations/Shops.h"
#include "net/protocol/Frame.h"
#include "practice/Handler.h"
#include "practice/account/Fight.h"
#include "tables/store/TableFile.h"

namespace Practice {

struct LampGoesOut {
    static constexpr const char* NAME = "lamp_goes_out";
    int lamp = 0;
    FIELDS(lamp);
};

// The stones are given before lamp 2 is refused, so the test can see that a refusal also takes
// back what was already done.
WHEN_DUE(LampGoesOut) {
    player.Give(ASSET::STONE, due.lamp);
    Require(due.lamp != 2);
    AckBase notice;
    notice.result = "__in_maintenance";  // which the client remembers
    if (due.lamp == 3) player.Notify("_session_notify", notice);
}

}  // namespace Practice

namespace {
using namespace Practice;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST_F(ServerTest, WhatIsDueHappensByTheClockAndReachesAPlayerWhoSitsIdle) {
    server.Edit([](Player& player) {
        // Planned as 3, 1, 2 but due after 300, 100 and 200 seconds, so they must happen in the
        // order of the clock and not in that of planning.
        for (const int lamp : {3, 1, 2}) player.Plan(Now() + 100 * lamp, LampGoesOut{lamp});
    });
    const auto stonesAfter = [&](double seconds) {
        server.MoveClock(seconds);
        Loop::Step();
        return FetchAccount()->_assets.GetOr("4", "0");
    };
    EXPECT_EQ(stonesAfter(90), "0");
    EXPECT_EQ(stonesAfter(20), "1");
    // At 210 seconds lamp 2 has been due; had its gift stayed, there would be 3 stones.
    EXPECT_EQ(stonesAfter(100), "1") << "the second one is refused, and so it changes nothing";
    EXPECT_EQ(TakeErrors().size(), 1);

    // Lamp 3 is still waiting here, so it has to outlive the stop. It falls due at 300, and the
    // clock reaches 310 after the start.
    server.Stop();
    Loop::Step();
    server.Start();
    EXPECT_TRUE(StepUntil([] { return ApiTrans::Inst().IsReady(); }));
    server.MoveClock(100);
    StepUntil([] { return !ApiTrans::Inst().LastError.empty(); }, 1);
    EXPECT_EQ(ApiTrans::Inst().LastError, "__in_maintenance");
}

// Claims the page name of Fights with another type. Opening the page as Fights first ties the name
// to that type, and the second opening must throw.
struct Stranger {
    static constexpr const char* PAGE = Fights::PAGE;
    int key = 0;
    FIELDS(key);
};

TEST_F(ServerTest, ANotebookPageHasOneType) {
    server.Edit([](Player& player) {
        player.notes.Page<Fights>();
        EXPECT_THROW(player.notes.Page<Stranger>(), GameError);
    });
}

TEST_F(ServerTest, ANewDeviceFindsItsAccountByALinkAndPutsTheOldOneOut) {
    EXPECT_EQ(Ask<PlatformAuthGet>(R"({"authType": 6, "platformKey": "77"})")->authType, 90);
    EXPECT_EQ(Ask<PlatformAuthLink>(R"({"authType": 6, "userId": "77"})")->result, "success");
    // Keeps the first device's files, so that the end of the test can go back to them and sign in
    // with what they hold.
    const auto firstDevice = Files::Shared();

    // Fresh files make the client a device that knows no account; only the platform link can lead
    // it back to account 1.
    Files::Use(Files::MakeDefault());
    RestartClient();
    Connect();
    EXPECT_EQ(Ask<AccountGet>()->result, "__not_existed_account");
    const auto found = Ask<PlatformAuthGet>(R"({"authType": 6, "platformKey": "77"})");
    EXPECT_EQ(std::tie(found->uid, found->nick), std::tuple(1, "Lantern1"));
    // The refusals come before the valid login: a platform key that isn't linked, then the linked
    // one with a wrong authKey.
    EXPECT_EQ(Ask<UserLogin>(R"({"authType": 6, "platformKey": "78", "target": 1})")->result, "__not_existed_account");
    EXPECT_EQ(Ask<UserLogin>(R"({"authType": 6, "platformKey": "77", "target": 1, "authKey": "x"})")->result, INVALID);
    EXPECT_EQ(Ask<UserLogin>(R"({"authType": 6, "platformKey": "77", "target": 1})")->uid, 1);
    EXPECT_EQ(FetchAccount()->uid, "1");

    // Another session signs in to the same account, which puts out the client that is signed in
    // now. The loop has to step once for the notice to arrive.
    server.SignIn(Make<Session>(), *server.accounts->Find(1));
    Loop::Step();
    EXPECT_EQ(ApiTrans::Inst().LastError, "__expired_session");

    Files::Use(firstDevice);
    RestartClient();
    EXPECT_EQ(SignIn()->uid, "1");
}

TEST_F(ServerTest, ADeviceWhoseLineWasDownWhenAnotherSignedInDoesNotGoOnWithAnOldAccount) {
    server.mischief.Plan("_client_reconnect", Trick::DROP);
    // The lines are cut before the other session signs in, so no notice can reach this client at
    // that moment. It must learn of its expired session when it comes back, even though a
    // reconnect is dropped on the way.
    server.CloseLines();
    server.SignIn(Make<Session>(), *server.accounts->Find(1));
    StepUntil([] { return !ApiTrans::Inst().LastError.empty(); });
    EXPECT_EQ(ApiTrans::Inst().LastError, "__expired_session");
}

TEST_F(ServerTest, WhatAnOldLineStillHeldIsNotDoneAfterItsDeviceWentOnElsewhere) {
    // Stands in for a device at the far end of a line. It keeps only the last message it heard,
    // and has its own Frame for both directions so that the two lines don't mix their state.
    struct Ear : Line {
        void Send(std::string bytes) override { heard = frame.Decode(bytes); }
        void Close() override {}
        Frame frame;
        std::string heard;
    };
    const auto stalled = std::make_shared<Ear>(), next = std::make_shared<Ear>();
    for (const auto& line : {stalled, next}) server.Opened(line);
    // Gives the answer to one request, or an empty string if there was none, which is why heard is
    // cleared first. The server is advanced until it has finished saving, so an answer that waits
    // for the save is heard too.
    const auto say = [&](Ear& line, const auto& request) {
        line.heard.clear();
        server.Received(line, line.frame.Encode(Json::Encode(request)));
        while (server.IsSaving()) server.Advance(0);
        return line.heard;
    };
    ClientLogin::Ack login;
    Json::DecodeInto(say(*stalled, ClientLogin::Req()), login);
    DeviceLogin::Req request;
    request.tid = 1;
    EXPECT_THAT(say(*stalled, request), HasSubstr("success"));

    ClientReconnect::Req resume;
    // The second line takes over the session that the first one opened. From here on the stalled
    // line gets no answer, while the same request with tid 2 succeeds on the new one.
    resume.session = login.session;
    EXPECT_NE(say(*next, resume), "");
    request.tid = 2;
    EXPECT_EQ(say(*stalled, request), "");
    EXPECT_THAT(say(*next, request), HasSubstr("success"));
}

TEST_F(ServerTest, ARestartedClientMayUseTheSameIdsAgain) {
    Arrange([](Player& player) { player.GrantBox(101, 3); });
    for (const int left : {2, 1}) {
        RestartClient();
        SignIn();
        // Both clients send the same request. Were the second taken for a repeat of the first, the
        // count would stay at 2 instead of falling to 1.
        EXPECT_EQ(Ask<OpenBox>(Make<OpenBox::Req>(101, 1))->count, left);
    }
}

TEST_F(ServerTest, ContentIsServedFromItsFolderOnly) {
    EXPECT_TRUE(server.content.Get("/live/bin/EN/Version.1.bin?version=5"));
    // A folder, paths that climb out with plain or percent-encoded dots, and the empty path must
    // all give nothing, just like a file that isn't there.
    for (const char* path : {"/live/review_aos.dat", "/live", "/../build.ninja", "/live/%2e%2e/%2e%2e/build.ninja", ""})
        EXPECT_FALSE(server.content.Get(path)) << path;
}

// Real sockets, files on the disk and the server's own tables, as in a window.
class SocketsTest : public OfflineServerTest {
protected:
    // mkdtemp writes the real name over the X's in place, so folder holds the created path
    // afterwards.
    SocketsTest() { EXPECT_TRUE(mkdtemp(folder.data())); }
    ~SocketsTest() override {
        // The server is stopped before its folder is deleted, so that it doesn't work on files
        // that are vanishing.
        if (real) real->server.Stop();
        std::filesystem::remove_all(folder);
    }

    void StartServer() {
        // The former host has to be gone before the new one opens the same folder, since a folder
        // in use is refused even when its server is stopped.
        real.reset();
        real.emplace(Server::Options{.folder = folder}, Host::Way::SOCKETS);
        real->Attach();
    }

    // Frames pass no faster than on the machine, so that nothing times out while the sockets work.
    void KeepPace() {
        Loop::At(Loop::Phase::FRAME_END).Add([] { std::this_thread::sleep_for(std::chrono::milliseconds(10)); });
    }

    std::string folder = std::filesystem::temp_directory_path() / "practice-XXXXXX";
    std::optional<Host> real;
};

TEST_F(SocketsTest, AnAccountOutlivesItsServerAndItsFileHoldsNoKey) {
    StartServer();
    KeepPace();
    Connect();
    const std::string key = Ask<DeviceLogin>()->userKey;
    Global::Info().SaveUserKey(key);
    real->server.Stop();
    real->server.Start();
    const std::string file = DiskFiles(folder).Read(folder + "/accounts/1.json").value();
    EXPECT_THAT(file, Not(HasSubstr(key)));
    EXPECT_THAT(file, HasSubstr("\n   \"nick\":"));
    // Changed after the restart and never read back from this host, so the 7 can only reach the
    // next host by way of the folder.
    real->server.Edit([](Player& player) { player.Give(ASSET::KARMA, 7); });

    RestartClient();
    StartServer();
    KeepPace();
    EXPECT_EQ(SignIn()->_assets.At("3"), "7");
}

TEST_F(SocketsTest, AFolderHasOneServerAtATimeAlsoWhileThatIsStopped) {
    StartServer();
    real->server.Stop();
    EXPECT_THROW(Server({.folder = folder}), FolderInUse);
    real->server.Start();
    StartServer();
}

TEST_F(SocketsTest, AServerThatRanOutOfFilesTakesLinesAgainLater) {
    StartServer();
    KeepPace();
    const auto isServed = [&] {
        const auto table = Http::Get(real->server.address + "/live/bin/EN/Arms.1.bin");
        StepUntil([&] { return table->IsDone(); });
        return table->Status() == 200;
    };
    EXPECT_TRUE(isServed());  // the checkers need a free file for each class that they meet for the first time
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    address.sin_port = htons(static_cast<uint16_t>(ParseInt(Text::Split(real->server.address, ':').back())));
    const int caller = socket(AF_INET, SOCK_STREAM, 0);
    // dup takes the lowest free descriptor number, so every number below next is in use. Closing
    // it again leaves next as the first free one.
    const int next = dup(caller);
    close(next);

    rlimit limit;
    getrlimit(RLIMIT_NOFILE, &limit);
    // The limit is one above the highest number allowed. If next is 20, then 0 to 19 are taken and
    // 20 is forbidden, so nothing more can be opened.
    const rlimit tight{static_cast<rlim_t>(next), limit.rlim_max};
    setrlimit(RLIMIT_NOFILE, &tight);
    // The caller's socket was opened before the limit fell. Connecting works because the kernel
    // completes the connection by itself; it is accepting it that takes a new descriptor.
    EXPECT_EQ(connect(caller, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    // The old limit must be back before isServed, which needs descriptors of its own.
    setrlimit(RLIMIT_NOFILE, &limit);
    close(caller);

    EXPECT_TRUE(isServed());
}

TEST_F(SocketsTest, TheTablesComeOnceAndADamagedOneComesAgain) {
    StartServer();
    Files& disk = Files::Use<DiskFiles>(folder + "/device");
    Global::Info().CDN = real->server.address;
    Global::Info().TableVersion = Table::BUILT_TABLE_VERSION;
    const std::string served = "/live/bin/EN/";
    // Loads all tables with a new Manager, so only the files on the disk carry over between calls,
    // and returns the paths asked for meanwhile. Loading gives up after 30 seconds of real time,
    // and the check of the state then fails.
    const auto start = [&] {
        real->server.content.ForgetAsked();
        Table::Manager store;
        const Routine load = store.Init();
        for (const double end = Time::Machine() + 30; load.Step() && Time::Machine() < end;) std::this_thread::yield();
        EXPECT_TRUE(store.State() == App::Enum::TABLE_LOAD::END && store.Reader().Arms.Contains(1001));
        return real->server.content.Asked();
    };

    const TBL::Version set = Table::ReadBuiltTableSet();
    std::deque<std::string> all{served + "Version.1.bin"};
    for (const auto& [table, item] : set) all.push_back(served + Table::TableFileName(table, item.version));
    // The version list and 156 tables. The cache holds the tables alone, and so a second start
    // still asks for the version list.
    ASSERT_EQ(all.size(), 157u);
    EXPECT_EQ(start(), all);
    EXPECT_EQ(disk.List(disk.PathOf("TBL/EN")).size(), 156u);
    EXPECT_THAT(start(), ElementsAre(all[0]));

    const int version = set.At("Arms").version;
    const std::string cached = disk.PathOf(Text::Format("TBL/EN/Arms.{0}.tbl", version));
    std::string text = disk.Read(cached).value();
    // Flipping one bit keeps the length as it was, so the damage can only be noticed from the
    // content. Just this table may then be fetched again.
    text[100] ^= 1;
    disk.Write(cached, text);
    EXPECT_THAT(start(), ElementsAre(all[0], served + Table::TableFileName("Arms", version)));
}

TEST_F(SocketsTest, FilesAndTheLastWordsBeforeACloseArrive) {
    StartServer();
    KeepPace();
    const auto table = Http::Get(real->server.address + "/live/bin/EN/Arms.1.bin");
    const auto missing = Http::Get(real->server.address + "/live/review_aos.dat?version=1");
    StepUntil([&] { return table->IsDone() && missing->IsDone(); });
    EXPECT_EQ(table->Text(), real->server.content.Get("/live/bin/EN/Arms.1.bin"));
    EXPECT_EQ(missing->Status(), 404);

    // The notice is sent right before the line ends, and the client must still read it and not
    // merely see the connection break.
    real->server.mischief.Plan("_client_login", {Trick::NOTICE, 0, "__in_maintenance"});
    ApiTrans::Inst().Begin();
    StepUntil([] { return ApiTrans::Inst().IsTerminated(); });
    EXPECT_EQ(ApiTrans::Inst().LastError, "__in_maintenance");
}

}  // namespace
