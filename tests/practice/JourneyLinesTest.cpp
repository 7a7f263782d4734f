/*
 * Runs short scripts through a Journey and checks what their `server` lines do to the practice
 * server of the fixture. The fixture is also the client that the Journey drives: it signs in at
 * the beginning and steps the loop, while starting and stopping stay empty because the test
 * already runs the engine. Play returns the journey's complaint, so an empty text means that the
 * whole script held.
 */
#include "practice/JourneyLines.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/journey/Journey.h"
#include "net/operations/Shops.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

// Plays on the test's own engine; `open` sends a request.
class JourneyLinesTest : public OfflineServerTest, JourneyClient {
protected:
    ~JourneyLinesTest() override { std::filesystem::remove_all(shots); }

    std::string Play(std::string_view script) {
        Journey journey(*this, shots);
        TeachServerLines(journey, [this]() -> Server& { return server; });
        journey.AddCommand("open", [](const JourneyLine&) {
            ApiTrans::Inst().Push(Make<OpenBox::Req>(511, 1), [](const auto&...) {});
        });
        return journey.Play(script, "test");
    }

private:
    void Start() override {}
    void Begin() override { SignIn(); }
    void Step() override { Loop::Step(); }
    void Stop() override {}

    // Named after the process, so that tests running side by side do not delete each other's
    // folder.
    std::string shots = testing::TempDir() + "server-lines-" + std::to_string(getpid());
};

TEST_F(JourneyLinesTest, AJourneyPreparesTheAccountAndMakesTheServerMisbehave) {
    // Of the two requests one is refused with `__no` and the other succeeds, so one of the two
    // boxes remains.
    EXPECT_EQ(Play(R"(
        server grant ARMS_BOX 2 511
        server wallet DIAMOND 7
        server account slots=[1001,1003]
        server hero 1003 20 2
        server account maxLv=40 reborn.count=2 nick=Wick
        server mail title=Hello items=[]
        server event 1 2d category=3 value=1
        server refuse _open_box __no
        server drop _open_box
        open
        open
        wait 7
        expect sent 2 _open_box boxID=511
        expect sent 1 _open_box answer=success
        expect no sent _open_box count=2
        expect stored boxInven.511=1 _assets.4=100 _assets.2=7 slots=[1001,1003] reborn.count=2 nick=W*
        server forget
        server stop
        wait 1
        server start
        server clock 1d
        until sent _client_reconnect 10
        server critical __update_app
        wait 0.1
    )"),
              "");
    // The day comes from `server clock 1d`, the ten seconds from the waits and the reconnection.
    EXPECT_NEAR(server.Now(), START + 86400 + 10, 5);
    EXPECT_EQ(ApiTrans::Inst().LastError, "__update_app");
}

TEST_F(JourneyLinesTest, ALineThatDoesNotHoldSaysWhatWasSent) {
    // The request was for box 511, so the filter for 7 fits none.
    EXPECT_THAT(Play("open\nwait 1\nexpect sent _open_box boxID=7"),
                testing::HasSubstr("0 of 1 fit; the last, answered __not_enough_item_count"));
}

}  // namespace
