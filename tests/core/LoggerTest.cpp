#include <gmock/gmock.h>

#include "core/log/AppLogger.h"
#include "core/settings/Settings.h"
#include "engine/base/Time.h"
#include "engine/system/MemoryFiles.h"
#include "engine/system/RecordedNetwork.h"
#include "tests/support/EngineTest.h"

namespace {
struct LoggerTest : EngineTest {
    LoggerTest() { Time::SetDeviceNow(9 * 3600 + 5 * 60 + 7.042); }

    MemoryFiles& files = Files::Use<MemoryFiles>();
    RecordedNetwork& network = Network::Use<RecordedNetwork>();
    std::string& log = files.files["/data/files/client.log"];
};
}  // namespace

TEST_F(LoggerTest, WritesTheFileWithoutACollector) {
    AppLogger::Info("a {0}");
    AppLogger::Debug("a {0}", "b");
    AppLogger::Critical("a {1}", "b");
    AppLogger::WriteLog(static_cast<AppLogger::Level>(9), "odd");
    EXPECT_EQ(
        log,
        "09:05:07.0042 INFO] a {0}\n09:05:07.0042 DEBUG] a b\n09:05:07.0042 CRITICAL] a {1}\n09:05:07.0042 9] odd\n");
    EXPECT_EQ(TakeErrors(), std::vector<std::string>{"a {1}"});
    EXPECT_TRUE(network.datagrams.empty());
}

TEST_F(LoggerTest, NeitherSinkNeedsTheOther) {
    Global::Settings().logCollector = "192.0.2.1";
    network.bindFailures = 4;
    files.broken = {"/data/files/client.log"};
    AppLogger::Info("one");
    ASSERT_EQ(network.datagrams.size(), 1u);
    EXPECT_EQ(network.datagrams[0].bytes, "09:05:07.0042 INFO] one");
    EXPECT_EQ(network.datagrams[0].port, 7001);
    EXPECT_NEAR(network.datagrams[0].localPort, 17005, 5);

    files.broken.clear();
    network.datagramsFail = true;
    AppLogger::Info("two");
    EXPECT_EQ(log, "09:05:07.0042 INFO] two\n");
}

TEST_F(LoggerTest, GivesUpAfterFiveBinds) {
    Global::Settings().logCollector = "192.0.2.1";
    network.bindFailures = 5;
    AppLogger::Info("one");
    AppLogger::Info("two");
    EXPECT_TRUE(network.datagrams.empty());
}

TEST_F(LoggerTest, AnExceptionIsWrittenOnceAndThrownAgainAsItself) {
    try {
        throw std::out_of_range("far");
    } catch (const std::exception& error) {
        EXPECT_THROW(AppLogger::OnException(error, true), std::out_of_range);
    }
    EXPECT_EQ(log, "Except. 09:05:07.0042 far\n\n");

    Guard("a place", [] { throw GameError("guarded"); });
    EXPECT_THAT(log, testing::HasSubstr("Except. 09:05:07.0042 guarded\n  in a place"));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("far", "guarded"));
}
