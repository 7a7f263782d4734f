/*
 * Checks the queue that fetches URLs one job after another and hands each handler the job, an
 * error or a body. The fixture replaces the network with a recorded one and calls Next in the
 * input phase of the loop, so jobs move on only while a test runs the loop.
 */
#include "net/connection/TransQueue.h"

#include <gmock/gmock.h>

#include "core/settings/CInfo.h"
#include "engine/system/RecordedNetwork.h"
#include "tests/support/EngineTest.h"

namespace {
using namespace App::Net;
using testing::ElementsAre;

struct TransQueueTest : EngineTest {
    TransQueueTest() {
        Loop::At(Loop::Phase::INPUT).Add([] { TransQueue::Inst().Next(); });
        network.pages["http://cdn/a"] = "A";
    }

    // Set up before the queue is fetched and before the constructor body, which adds a page to it;
    // members are initialised in the order they are declared.
    RecordedNetwork& network = Network::Use<RecordedNetwork>();
    TransQueue& queue = TransQueue::Inst();
    std::vector<std::string> heard;
    // Writes "-" for whichever of error and body is absent, so "3 - A" is job 3 with body "A" and
    // no error.
    OnRecv note = [this](const JobItem& job, const auto& error, const auto& body) {
        heard.push_back(Text::Format("{0} {1} {2}", job.Tid(), error.value_or("-"), body.value_or("-")));
    };
};

TEST_F(TransQueueTest, JobsEndInOrderAlsoAfterAHandlerThatThrows) {
    Global::Info().HttpHeader.Set("X-Lamp", "lit");
    queue.AddJob("http://cdn/a", [](const auto&...) { throw GameError("clumsy"); });
    queue.AddJob("http://cdn/missing", note);
    queue.AddJob("http://cdn/a", "posted", note, {}, 0);
    Loop::Run(1);
    // Job numbers start at 1; the first job is missing here because its handler threw, which is
    // logged and does not hold up the others.
    EXPECT_THAT(heard, ElementsAre("2 404 Not Found -", "3 - A"));
    EXPECT_EQ(network.fetched.at(2).call.body, "posted");
    EXPECT_EQ(network.fetched.at(2).call.headers, (HttpHeaders{{"X-Lamp", "lit"}}));
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(TransQueueTest, AJobGivesUpAfterItsTimeLimit) {
    network.holdRequests = true;
    queue.AddJob("http://cdn/slow", note, 2);
    queue.AddJob("http://cdn/patient", note);
    // Just short of the 2 second limit, so the second job has not been fetched yet.
    Loop::Run(1.9);
    EXPECT_EQ(network.fetched.size(), 1u);
    Loop::Run(60);
    EXPECT_THAT(heard, ElementsAre("1 __expired_time -"));
    // The job without a limit of its own is still current after nearly a minute of waiting.
    EXPECT_EQ(queue.URL(), "http://cdn/patient");
}

}  // namespace
