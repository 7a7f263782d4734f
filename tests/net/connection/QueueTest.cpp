/*
 * Checks how requests are queued, resent, batched and given up, by letting the scripted server
 * delay, drop, double or refuse them. Push queues a request, PushSync adds a modal wait with the
 * connecting panel, and AddWaitQueue parks requests that leave together as one "_queue_process".
 * Each test plans the mischief first, then sends, runs the loop, and compares send times and the
 * results collected in heard.
 */
#include "net/operations/Shops.h"
#include "net/operations/Stages.h"
#include "tests/net/connection/LineTest.h"

namespace {
using namespace App::Net;
using testing::ElementsAre;
using QueueTest = LineTest;

TEST_F(QueueTest, OneRequestIsOnItsWayAtATimeAndADoubledReplyCountsOnce) {
    // The plans are used up in turn: "a" is answered after 2 seconds, so "b" leaves at 2; its
    // reply comes twice, and "c" leaves at 2 as well. The spare reply to "b" must not be taken for
    // the answer to "c".
    server.mischief.Plan("*", Trick::Delay(2));
    server.mischief.Plan("*", Trick::DOUBLE);
    for (const char* name : {"a", "b", "c"}) trans.Push(Numbered(1), Note(name));
    Loop::Run(3);
    EXPECT_THAT(TimesOf("_abuse_add"), AreAbout({0, 2, 2}, 0.1));
    EXPECT_THAT(heard, ElementsAre("a success", "b success", "c success"));
}

TEST_F(QueueTest, AModalRequestWithoutReplyIsSentFourTimesAndExpires) {
    server.mischief.Plan("_abuse_add", Trick::IGNORE, ALWAYS);
    const double began = Time::Real();
    trans.PushSync(Numbered(1), Note("modal"));
    StepUntil([&] { return !heard.empty(); });
    // Each try waits about 5 seconds, so four tries end at about 20. The panel opens and closes
    // once for the whole wait, not once per try.
    EXPECT_THAT(TimesOf("_abuse_add"), AreAbout({0, 5, 10, 15}, 1));
    EXPECT_NEAR(Time::Real() - began, 20, 1);
    EXPECT_THAT(heard, ElementsAre("modal __expire_api_time"));
    EXPECT_THAT(panels.calls, ElementsAre("Show SMALL_CONNECTING_PANEL", "End SMALL_CONNECTING_PANEL"));
}

TEST_F(QueueTest, AMovedClockDoesNotMoveTheResend) {
    // The server's clock is an hour off, yet the dropped request is resent after 5 seconds, as
    // without the shift.
    server.MoveClock(3600);
    server.mischief.Plan("_abuse_add", Trick::DROP);
    Loop::Run(3);
    trans.Push(Numbered(1));
    Settle();
    EXPECT_THAT(TimesOf("_abuse_add"), AreAbout({0, 5}, 1));
}

TEST_F(QueueTest, EachModalHandlerHearsItsOwnReply) {
    server.mischief.Plan("_abuse_add", Trick::Delay(2));
    server.mischief.Plan("_abuse_add", Trick::Refuse("__second"));
    trans.PushSync(Numbered(1), Note("first"));
    // A second modal request during the wait is not queued; its handler is told
    // "__waiting_message" at once.
    trans.PushSync(Numbered(2), Note("too early"));
    // After 30 seconds of real time the old wait no longer blocks a new modal request, though its
    // handler has yet to hear.
    Time::PassRealTime(30);
    trans.PushSync(Numbered(3), Note("second"));

    StepUntil([&] { return heard.size() == 2; });
    // The end of the first request must not close the panel, because the second is still waiting.
    EXPECT_TRUE(panels.IsOpen(Id::SMALL_CONNECTING_PANEL));
    Settle();
    EXPECT_FALSE(panels.IsOpen(Id::SMALL_CONNECTING_PANEL));
    EXPECT_EQ(heard.at(0), "too early __waiting_message");
    EXPECT_THAT(heard.at(1), testing::StartsWith("first"));
    EXPECT_THAT(heard.at(2), testing::StartsWith("second"));
}

TEST_F(QueueTest, AModalHandlerMaySendTheNextModalRequest) {
    // The wait must be over before the handler runs, or the inner request would be refused with
    // "__waiting_message". The panel stays up across both, with one Show and one End.
    trans.PushSync(Numbered(1), [&](const auto&...) { trans.PushSync(Numbered(2), Note("next")); });
    Settle();
    EXPECT_THAT(heard, ElementsAre("next success"));
    EXPECT_THAT(panels.calls, ElementsAre("Show SMALL_CONNECTING_PANEL", "End SMALL_CONNECTING_PANEL"));
}

TEST_F(QueueTest, ABatchLeavesBeforeLaterRequestsAndEachHandlerGetsItsOwnResult) {
    // The same object is sent four times, so the numbering must belong to the sending and not to
    // the object: "a", "b", "c" and "d" need four different tids. The refused box in the middle
    // leaves its neighbours in the batch untouched.
    const auto refilled = Numbered(1);
    trans.AddWaitQueue(refilled, Note("a"));
    trans.AddWaitQueue(Make<OpenBox::Req>(101, 1), Note("box"));
    trans.AddWaitQueue(refilled, Note("b"));
    trans.Push(refilled, Note("c"));
    trans.Push(refilled, Note("d"));
    Settle();
    EXPECT_THAT(heard, ElementsAre("a success", "box __not_enough_item_count", "b success", "c success", "d success"));

    std::set<int64_t> ids;
    for (const auto& send : server.journal.Answered("_abuse_add")) ids.insert(send.tid);
    EXPECT_EQ(ids.size(), 4u);
}

TEST_F(QueueTest, ABatchLeavesWithinASecondAndItsHandlersHearWhenItExpires) {
    server.mischief.Plan("_queue_process", Trick::IGNORE, ALWAYS);
    trans.AddWaitQueue(Numbered(1), Note("parked"));
    // Nothing else is pushed, so the parked request leaves on its own within the second.
    Loop::Run(1.05);
    EXPECT_EQ(CountOf("_queue_process"), 1u);
    Settle();
    EXPECT_THAT(heard, ElementsAre("parked __expire_api_time"));
}

TEST_F(QueueTest, FailuresOfHandlersAndUnheardRefusalsAreLogged) {
    // Only the first request is refused. It has no handler to hear of it, so the refusal goes to
    // the log, and the throwing handler of the second does not stop the third.
    server.mischief.Plan("*", Trick::Refuse("__no"));
    trans.Push(Numbered(1));
    trans.Push(Numbered(2), [](const auto&...) { throw GameError("clumsy"); });
    trans.Push(Numbered(3), Note("last"));
    Settle();
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("__no"), testing::HasSubstr("clumsy")));
    EXPECT_THAT(heard, ElementsAre("last success"));
}

TEST_F(QueueTest, TheFiftyFirstWaitingRequestReloadsTheSession) {
    notices.ReloadWanted.Add([&] { trans.Reconnect(); });
    server.mischief.Plan("*", Trick::DROP);
    // One request is on its way and 50 wait, which is still allowed. Number 51, pushed below, is
    // the 51st to wait and sets off the reload.
    for (int i = 0; i < 1 + 50; ++i) trans.Push(Numbered(i));
    Loop::Run(2);
    EXPECT_FALSE(trans.IsIdle());
    trans.Push(Numbered(51));
    Loop::Run(5);
    EXPECT_TRUE(trans.IsIdle());
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("waitList.Count:51")));
}

}  // namespace
