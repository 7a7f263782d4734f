/*
 * Checks that a request made through Ask ends in exactly the outcome its caller should hear, and
 * that its gate opens again. Handlers and notices all write into one list, heard, so both the
 * outcome and its order can be compared. Faults are planned on the server before the request is
 * sent, and Settle then lets the exchange finish.
 */
#include "net/connection/Ask.h"

#include "core/links/Player.h"
#include "engine/motion/tween/Tweens.h"
#include "tests/net/connection/LineTest.h"

namespace {
using namespace App::Net;
using testing::ElementsAre;

class AskTest : public LineTest {
protected:
    // These two notices are what speaks up when the caller's own handler does not: "reload" for an
    // unknown outcome, "popup" for a refusal shown to the player.
    AskTest() {
        notices.OutOfStep.Add([this] { heard.push_back("reload"); });
        notices.Refused.Add([this](const std::string& result) { heard.push_back("popup " + result); });
    }

    // Returns whether Ask accepted the request. A closed gate makes it false.
    bool AskNumbered(AskOptions options, OnRefused refused = nullptr) {
        return App::Net::Ask<AbuseAdd>(
            Numbered(1), [this](const auto&) { heard.push_back("taken"); }, refused, options);
    }
    // Empties the list as it returns it, so each check sees just what happened since the last one.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(AskTest, WhateverHappensOnTheLineOneIsToldOnceAndTheGateOpens) {
    const std::pair<const char*, AskOptions> ways[] = {
        {"plain", {}}, {"covered", {.covered = true}}, {"batched", {.batched = true}}};
    struct End {
        const char* name;
        std::function<void(const char* message)> arrange;
        std::vector<std::string> heard;
    };
    const std::string LOST = Result::EXPIRED;
    // A refusal is planned for the operation itself, even within a batch. The tricks on the line
    // take the name of the message that carries it, which for a batch is _queue_process.
    const End ends[] = {
        {"granted", [](auto) {}, {"taken"}},
        {"refused", [&](auto) { server.mischief.Plan("_abuse_add", Trick::Refuse("__no")); }, {"__no"}},
        {"lost four times", [&](auto message) { server.mischief.Plan(message, Trick::DROP, 4); }, {"reload", LOST}},
        {"forgotten on its way",
         [&](auto message) {
             // The first send gets no answer, and the reconnect 1.5 seconds later gives the
             // request up.
             server.mischief.Plan(message, Trick::DROP);
             Tweens::Later(1.5f, [this] { trans.Reconnect(); });
         },
         {"reload", LOST}},
        {"doubled", [&](auto message) { server.mischief.Plan(message, Trick::DOUBLE); }, {"taken"}},
    };
    for (const auto& [way, options] : ways) {
        for (const End& end : ends) {
            SCOPED_TRACE(Text::Format("{0}, {1}", way, end.name));
            // Ask gets a pointer to the gate, so the gate must live until Settle is done. A new
            // one each round also starts open.
            const Gate gate;
            AskOptions gated = options;
            gated.gate = &gate;
            end.arrange(options.batched ? "_queue_process" : "_abuse_add");
            EXPECT_TRUE(AskNumbered(gated, [this](const std::string& result) { heard.push_back(result); }));
            EXPECT_FALSE(gate.IsOpen());
            // This call adds nothing to heard, or the comparison below would fail.
            EXPECT_FALSE(AskNumbered(gated)) << "a second tap";
            Settle();
            EXPECT_EQ(Heard(), end.heard);
            EXPECT_TRUE(gate.IsOpen());
            EXPECT_TRUE(panels.open.empty());
            // Drops whatever is left of the plan, so that it cannot hit the next round.
            server.mischief.Clear();
        }
    }
}

TEST_F(AskTest, ABatchedRequestThatTheAnswerLeavesOutIsLost) {
    const Gate gate;
    AskNumbered({.batched = true, .gate = &gate});
    // The server notes the message but does not answer it, which leaves room for the answer made
    // by hand below.
    server.mischief.Plan("_queue_process", Trick::IGNORE);
    Loop::Run(1.5);
    const int64_t tid = server.journal.Arrived("_queue_process").at(0).tid;
    // The answer carries the right tid and says success, but its pAck is empty. The request within
    // the batch therefore counts as lost.
    trans.OnRecvMessage(
        Text::Format(R"({{"tid": {0}, "api": "_queue_process", "result": "success", "pAck": {{}}}})", tid));
    EXPECT_THAT(Heard(), ElementsAre("reload"));
    EXPECT_TRUE(gate.IsOpen());
}

TEST_F(AskTest, WithoutAHandlerThePlayerSeesARefusalAndALostLookButNoSecondTap) {
    server.mischief.Plan("_abuse_add", Trick::Refuse("__no"));
    AskNumbered({.covered = true});
    // One popup for two calls shows that the second tap was turned away without a word, though no
    // gate was given.
    AskNumbered({.covered = true});
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("popup __no"));

    server.mischief.Plan("_abuse_add", Trick::DROP, 4);
    // With mayGetLost the loss ends in a popup instead of "reload".
    AskNumbered({.mayGetLost = true});
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("popup __expire_api_time"));

    // Both requests are refused. SILENTLY adds nothing to the list, so the one "reload" comes from
    // TakeBack.
    server.mischief.Plan("_abuse_add", Trick::Refuse("__no"), 2);
    AskNumbered({}, SILENTLY);
    AskNumbered({}, TakeBack);
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("reload"));
}

TEST_F(AskTest, AReplyThatCannotBeAppliedIsAnUnknownOutcome) {
    // The server has granted the request by the time the handler throws, so the client can no
    // longer trust its own state. The exception becomes a "reload" and one logged error.
    App::Net::Ask<AbuseAdd>(Numbered(1), [](const auto&) { throw GameError("clumsy"); });
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("reload"));
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(AskTest, AnAnswerThatComesAfterTheAccountHasGoneIsTheNextAccounts) {
    struct Guest : Core::Player {
        bool IsLoaded() const override { return isLoaded; }
        bool isLoaded = true;
    };
    const auto guest = std::make_shared<Guest>();
    Core::Player::Use(guest);
    const Gate gate;
    AskNumbered({.gate = &gate});
    // The account goes while the answer is still on its way. Neither handler nor notice may speak
    // then, but the gate must open all the same.
    guest->isLoaded = false;
    Settle();
    EXPECT_TRUE(Heard().empty());
    EXPECT_TRUE(gate.IsOpen());
}

TEST_F(AskTest, ARefusalThatTellsSomethingGoesToWhoeverWantsIt) {
    server.mischief.Plan("_abuse_add", Trick::Refuse("__closed"));
    // With takesRefusals the refusal arrives in the handler for answers, as ack.result. Otherwise
    // SILENTLY would have swallowed it.
    App::Net::Ask<AbuseAdd>(Numbered(1), [this](const auto& ack) { heard.push_back(ack.result); }, SILENTLY,
                            {.takesRefusals = true});
    Settle();
    EXPECT_THAT(Heard(), ElementsAre("__closed"));
}

}  // namespace
