/*
 * Runs a server on files held in memory and checks what players get when the disk is slow, full,
 * damaged or cut off by a crash. The fixture keeps a pointer to the same Disk its server writes
 * to, so a test can block or fail the writes, stop the server, change a file and start it again.
 * Two tests do without that fixture: one copies a folder to stand for a crash, the other drives an
 * Archive directly to see the order of its writes.
 */
#include <gmock/gmock.h>

#include <condition_variable>
#include <thread>

#include "engine/system/MemoryFiles.h"
#include "net/operations/Shops.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Guilds.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// A disk that can be slow or full.
class Disk : public MemoryFiles {
public:
    enum State { FINE, BUSY, FULL };

    // Waiting releases the mutex, so Be can still change the state while a writer hangs here. FULL
    // throws before the counter moves and before the folder is touched, so `writes` counts just
    // what was passed on and a failed write leaves the old file as it was.
    void Write(const std::string& path, std::string_view bytes) override {
        std::unique_lock lock(mutex);
        changed.wait(lock, [this] { return state != BUSY; });
        if (state == FULL) throw GameError("No space left");
        ++writes;
        MemoryFiles::Write(path, bytes);
    }
    int writes = 0;

    // Wakes a writer that is blocked in Write. Going from BUSY to FULL ends the wait as well, and
    // the blocked write then throws.
    void Be(State wanted) {
        const std::lock_guard lock(mutex);
        state = wanted;
        changed.notify_all();
    }

private:
    std::mutex mutex;
    std::condition_variable changed;
    State state = FINE;
};

// A server that writes beside the frames, on a disk of the test's own.
class DiskTest : public OfflineServerTest {
protected:
    // The three boxes with id 101 are the stock that the tests count down from.
    DiskTest() {
        Attach();
        SignIn();
        real.server.Edit([](Player& player) { player.GrantBox(101, 3); });
    }
    // This body runs before the members are destroyed. A test that ends while the disk is BUSY
    // would otherwise leave a write hanging that the server may have to wait for on its way out.
    ~DiskTest() override { disk->Be(Disk::FINE); }

    // Once for each engine.
    void Attach() {
        real.Attach();
        // Frames of a test take next to no time, so the short sleep gives the writing thread a
        // chance to get on while the frames are being stepped.
        Loop::At(Loop::Phase::FRAME_END).Add([] { std::this_thread::sleep_for(std::chrono::microseconds(200)); });
        Log::Listeners().Add([this](const std::string& message, const auto&, auto) { log.push_back(message); });
    }

    // The boxes left, or the refusal.
    static std::string OpenABox() {
        const auto ack = Ask<OpenBox>(Make<OpenBox::Req>(101, 1));
        return ack->result == "success" ? std::to_string(ack->count) : ack->result;
    }

    // Must stand before `real`, whose initializer takes it: members are built in the order of
    // their declaration.
    const std::shared_ptr<Disk> disk = std::make_shared<Disk>();
    Host real{{.startTime = START, .ownTables = false, .pace = Archive::Pace::BESIDE, .files = disk},
              Host::Way::DIRECT};
    std::vector<std::string> log;
};

TEST_F(DiskTest, AReplyAndItsPushesWaitUntilAllIsWritten) {
    disk->Be(Disk::BUSY);
    std::string result;
    ApiTrans::Inst().Push(Make<OpenBox::Req>(101, 1),
                          [&](const std::string& answer, const auto&...) { result = answer; });
    // The notice has to be pushed while the write of the opened box is under way, otherwise it
    // would not show that pushes are held back too.
    StepUntil([&] { return real.server.IsSaving(); });
    real.server.Edit([](Player& player) {
        AckBase notice;
        notice.result = "__in_maintenance";
        player.Notify("_session_notify", notice);
    });
    // Expected to run out: a reply or a pushed error would end it early, so false means that
    // neither came through while the disk hung.
    EXPECT_FALSE(StepUntil([&] { return !result.empty() || !ApiTrans::Inst().LastError.empty(); }, 12));
    EXPECT_EQ(real.server.journal.Arrived("_open_box").size(), 3) << "it was sent again, and that had to wait too";
    EXPECT_TRUE(ApiTrans::Inst().IsReady()) << "heartbeats tell nothing that could get lost";

    disk->Be(Disk::FINE);
    StepUntil([&] { return !ApiTrans::Inst().LastError.empty(); });
    EXPECT_EQ(result, "success");
    EXPECT_EQ(ApiTrans::Inst().LastError, "__in_maintenance");
    // Three requests arrived but one box is gone, 3 - 1 = 2, so the repeated ones got the first
    // one's result and opened nothing.
    EXPECT_EQ(real.server.accounts->Find(1)->player->account->boxInven[101], 2);
}

TEST_F(DiskTest, AServerThatCannotWriteRefusesAndGoesOnFromWhatItHadWritten) {
    EXPECT_EQ(OpenABox(), "2");
    disk->Be(Disk::FULL);
    // A refused opening must leave no trace in memory either. After the count of 2, two refusals
    // and a working disk, the next opening has to give 1; had the refused ones counted, no box
    // would be left for it.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(OpenABox(), "__not_saved");
    disk->Be(Disk::FINE);
    EXPECT_EQ(OpenABox(), "1");

    real.server.Stop();
    // Reset only after Stop, because stopping may itself write what is still due. From here, a
    // start and a stop without any request in between must write nothing.
    disk->writes = 0;
    real.server.Start();
    real.server.Stop();
    EXPECT_EQ(disk->writes, 0) << "nothing has changed";
    real.server.Start();
    EXPECT_EQ(OpenABox(), "0");
}

// Or tickets, errands and sleep would stand still until a date that was ahead once.
TEST_F(DiskTest, TheServersClockNeverRunsBack) {
    constexpr int64_t YEAR = 365 * 86400;
    const int64_t seen = real.server.Now();
    real.server.Stop();
    // The device's date is set before the server is built, since the server works out its clock
    // from that date and the files. The server is a temporary that is gone by the end of the
    // return statement, so the calls follow each other on the same disk without overlapping.
    const auto startedOn = [&](int64_t date) {
        Time::SetDeviceNow(static_cast<double>(date));
        return Server({.ownTables = false, .files = disk}).Now() - seen;
    };
    // With the date a year back, the clock goes on from `seen`, give or take two seconds. An hour
    // later on that same wrong date, it is an hour further.
    EXPECT_NEAR(startedOn(seen - YEAR), 0, 2);
    EXPECT_NEAR(startedOn(seen - YEAR + 3600), 3600, 2) << "and goes on";
    EXPECT_EQ(startedOn(seen + 60), 60) << "until the date has caught up";
}

TEST_F(DiskTest, ADamagedFileIsReplacedByItsCopyAndWithoutOneNobodyStartsAnew) {
    const std::string account = "/data/files/accounts/1.json", world = "/data/files/world.json";
    // The file is changed only after Stop, or the running server could write over it. The client
    // is restarted as well, so the answer comes from a new session and not from what it still
    // remembered.
    const auto restartWith = [&](const std::string& path, const std::string& text) {
        real.server.Stop();
        if (!path.empty()) disk->files[path] = text;
        real.server.Start();
        Loop::Step();  // for the log
        RestartClient();
        Attach();
        Connect();
        return Ask<AccountGet>();
    };
    // Three kinds of damage: nothing at all, text that is no JSON, and JSON that is an array where
    // an object is needed. Each round starts from what the last one repaired, so the copy has to
    // survive the repair.
    for (const std::string& path : {account, world})
        for (const char* text : {"", "{ damaged", "[]"}) {
            EXPECT_EQ(restartWith(path, text)->account->boxInven[101], 3) << path << text;
        }

    for (const std::string& path : {account, world}) {
        real.server.Stop();  // it may still be writing the copies
        // Kept from before the damage, to be put back at the end of the round.
        const std::string good = disk->files[path];
        disk->files[path + ".copy"] = "{}}";
        // Otherwise a message from an earlier restart could name the same path and pass for this
        // one.
        log.clear();
        EXPECT_EQ(restartWith(path, "{ damaged")->result, "__damaged_account");
        EXPECT_THAT(log, Contains(HasSubstr(path)));
        // Neither way of signing in may answer with a fresh account, which would take the place of
        // the damaged one.
        for (const std::string& result : {Ask<PlatformAuthGet>()->result, Ask<DeviceLogin>()->result})
            EXPECT_EQ(result, "__damaged_account");
        EXPECT_EQ(restartWith(path, good)->result, "success") << "mended by hand";
    }
}

// The guild's page has handed the letter to its owner, whose own file waits for their next request.
TEST_F(OfflineServerTest, ALetterThatAHeartbeatHasFetchedOutlivesACrash) {
    const auto disk = std::make_shared<MemoryFiles>();
    Host real{{.startTime = START, .ownTables = false, .pace = Archive::Pace::AT_ONCE, .files = disk},
              Host::Way::DIRECT};
    real.Attach();
    SignIn();
    real.server.Edit([](Player& player) {
        const auto letter = Make<InBox>();
        letter->title = "The raid is over";
        Guilds::In(player).Found("Wicks").Admit(player.Id(), GUILD_MEM_GRD::MASTER).Send(letter);
    });
    const auto has = [](const std::string& json) { return json.find("The raid is over") != std::string::npos; };
    // Waits until the guild's page no longer holds the letter. From then on, it is for the owner's
    // side to keep it.
    ASSERT_TRUE(StepUntil([&] { return !has(real.server.accounts->world); }));
    Fellow other(real.server);
    // Copies the folder as it is at this moment, while the server still runs and has had no chance
    // to finish anything. Accounts then reads that copy as a new start would.
    Accounts afterCrash(std::make_shared<MemoryFiles>(*disk), Archive::Pace::AT_ONCE);
    // Either place will do, but the letter must not be missing from both.
    EXPECT_TRUE(has(afterCrash.Find(1)->game.json) || has(afterCrash.world));
}

// Asks for one more file while it writes the first.
struct BusyFolder : MemoryFiles {
    // The nested Write is asked for while the archive is still busy with the first batch. The name
    // must match exactly, so "a.json.copy" does not ask a second time.
    void Write(const std::string& path, std::string_view bytes) override {
        MemoryFiles::Write(path, bytes);
        written.push_back(path.substr(PersistentPath().size() + 1));
        if (written.back() == "a.json") archive->Write({{"c.json", "{}"}});
    }
    Archive* archive = nullptr;
    std::vector<std::string> written;
};

TEST(ArchiveTest, WhatIsNewDoesNotWaitForTheFilesOfWhatCameBefore) {
    const auto folder = std::make_shared<BusyFolder>();
    {
        Archive archive(folder, Archive::Pace::BESIDE);
        folder->archive = &archive;
        // The archive is destroyed at the end of this block, before `written` is read. The order
        // can therefore be compared without another thread still adding to it.
        archive.Write({{"a.json", "{}"}, {"b.json", "{}"}});
    }
    // The second "unfinished.json" comes before "b.json": the request for "c.json" is noted down
    // at once, although the file itself waits for its turn. Each file is written before its copy,
    // so a crash during one leaves the other whole.
    EXPECT_THAT(folder->written, ElementsAre("unfinished.json", "a.json", "a.json.copy", "unfinished.json", "b.json",
                                             "b.json.copy", "c.json", "c.json.copy"));
}

}  // namespace
