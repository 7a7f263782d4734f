/*
 * Follows the connection through login, heartbeats, broken lines, resumed sessions and the final
 * stop, with most of the limits measured in seconds of game time. The offline fixture leaves the
 * first Begin to the test, while ConnectionTest starts on a line that is already signed in. The
 * server's journal tells what arrived and when, and heard tells what the client's handlers were
 * told. Most faults are planned through server.mischief or made by stopping the server.
 */
#include "core/time/CUtils.h"
#include "engine/system/Device.h"
#include "engine/system/RecordedNetwork.h"
#include "engine/widgets/Input.h"
#include "net/operations/Shops.h"
#include "tests/net/connection/LineTest.h"

namespace {
using namespace App::Net;
using testing::ElementsAre;
using ConnectionTest = LineTest;
using FirstConnectionTest = OfflineLineTest;

TEST_F(FirstConnectionTest, TheLoginFillsTheSettingsAndSetsTheClock) {
    Loop::Run(1);
    EXPECT_EQ(CountOf("_client_login"), 0u) << "nothing happens before Begin";

    Global::Info().Language = "KO";
    Connect();
    const auto login = server.journal.Arrived("_client_login").at(0);
    EXPECT_EQ(login.Field("userKey"), "");
    EXPECT_EQ(login.Field("hashKey"), "null");
    EXPECT_EQ(login.Field("version"), "1.62.88");
    EXPECT_EQ(Global::Info().Language, "KO");
    EXPECT_EQ(Global::Info().CDN, server.address);
    EXPECT_EQ(Global::Info().TableVersion, "1");
    EXPECT_FALSE(Global::Info().IsAllocMem);
    // One second had passed before the login.
    EXPECT_NEAR(Global::Utils().Secs(), START + 1, 1);
}

TEST_F(FirstConnectionTest, ASilentServerGetsThreeAttemptsThenThePopupLeadsBackToTheLogo) {
    auto& network = Network::Use<RecordedNetwork>();
    trans.Begin();
    trans.Push(Numbered(1), Note("dropped"));
    std::vector<double> attempts;
    StepUntil([&] {
        // Only new elements get the current time, so each attempt keeps the moment it was first
        // seen. When the second line opens at 8 seconds, {0} becomes {0, 8}.
        attempts.resize(network.lines.size(), Time::Real());
        return trans.IsTerminated();
    });
    EXPECT_THAT(attempts, AreAbout({0, 8, 16}, 0.25));
    // The last attempt starts at 16 and is given up five seconds later.
    EXPECT_NEAR(Time::Real(), 21, 0.3);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("retryCount:3")));
    EXPECT_THAT(battle.calls, ElementsAre("Pause GAME"));

    // Begin has no effect once the connection has stopped for good, so the count of lines stays at
    // three.
    trans.Begin();
    Loop::Run(10);
    EXPECT_EQ(network.lines.size(), 3u) << "only the button starts the loop again";

    ASSERT_EQ(panels.TimesShown(Id::POPUP_PANEL), 1u);
    // Plays the button of the popup, which leads to the Logo scene and lets the attempts start
    // over.
    panels.Last<Core::MessageOpening>().action();
    EXPECT_EQ(panels.scene, "Logo");
    EXPECT_TRUE(trans.IsIdle());
    EXPECT_TRUE(StepUntil([&] { return trans.IsTerminated(); }, 40));
    EXPECT_EQ(network.lines.size(), 3u + 4u);
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(FirstConnectionTest, ALoginThatIsAlwaysRefusedEndsInThePopup) {
    Global::Settings().secretKey = "wrong";
    trans.Begin();
    EXPECT_TRUE(StepUntil([&] { return trans.IsTerminated(); }));
    // A refused login is tried again after three seconds, and the third refusal is the last.
    EXPECT_THAT(TimesOf("_client_login"), AreAbout({0, 3, 6}, 0.3));
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(FirstConnectionTest, TheFifthStopWithinFiveMinutesOpensTheInquiry) {
    notices.InquiryWanted.Add([&] { heard.push_back("inquiry"); });
    for (int i = 0; i < 4; ++i) trans.QuitByServer();
    // Two hours take the first four stops out of the five minutes, so they do not add to the next
    // five.
    Time::PassRealTime(2 * 3600);
    for (int i = 0; i < 5; ++i) trans.QuitByServer();
    EXPECT_TRUE(heard.empty()) << "nobody is there to write";
    // A key press shows that somebody is there, and the step lets it be noticed. The stops before
    // it do not count: four more still open nothing, the fifth opens the inquiry and the sixth
    // does not open another.
    Input::SetKey(Key::SPACE, true);
    Loop::Step();
    for (int i = 0; i < 4; ++i) trans.QuitByServer();
    EXPECT_TRUE(heard.empty());
    trans.QuitByServer();
    trans.QuitByServer();
    EXPECT_THAT(heard, ElementsAre("inquiry"));
}

TEST_F(FirstConnectionTest, TheDeviceDescribesItselfUnderItsKey) {
    Device::Inst().facts.name = "My Phone #2 등불é";
    const std::string desc = Aes128::DecryptText(UserLogin::Req().authKey, Global::Settings().deviceLoginKey);
    // The spaces, the # and the é are left out of the name, while the Korean letters stay.
    EXPECT_EQ(NJson::Decode<DeviceLogin::Req::Desc>(desc)->name, "MyPhone2등불");
}

TEST_F(ConnectionTest, AHeartbeatLeavesFiveSecondsAfterTheLastReplyButNotInTheBackground) {
    // The reply takes 4.8 seconds and the next heartbeat leaves 5 after it, at 9.8 from the first.
    // The one after that gets a prompt reply and is followed by the next at 14.8.
    server.mischief.Plan("_heart_beat", Trick::Delay(4.8));
    Loop::Run(21);
    EXPECT_THAT(TimesOf("_heart_beat"), AreAbout({0, 9.8, 14.8}, 0.15));
    EXPECT_EQ(CountOf("_client_reconnect"), 0u);

    // A pause time other than 0 marks the app as in the background. Twenty more seconds then add
    // no heartbeat to the three.
    Global::Info().OffPauseTime = 1;
    Loop::Run(20);
    EXPECT_EQ(CountOf("_heart_beat"), 3u);
}

TEST_F(ConnectionTest, AnUnansweredHeartbeatClosesTheLineAndTheSessionResumes) {
    server.mischief.Plan("_heart_beat", Trick::DROP);
    Loop::Run(14);
    // Five seconds until the heartbeat leaves, five of waiting for its reply and three before the
    // line is opened again.
    EXPECT_NEAR(server.journal.Arrived("_client_reconnect").at(0).time, 5 + 5 + 3, 0.3);
    EXPECT_TRUE(trans.IsReady());
    EXPECT_EQ(CountOf("_client_login"), 0u);
}

// Its message may have answered itself, while the player goes on elsewhere.
TEST_F(ConnectionTest, AfterTheFatalStopNobodyIsPutOut) {
    server.Stop();
    StepUntil([this] { return trans.IsTerminated(); });
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("retryCount")));
    server.Start();
    // Another session takes over the account while this client is stopped. When the client starts
    // again it must learn that its own session has expired, and must not push the other one out.
    const auto elsewhere = Make<Practice::Session>();
    server.SignIn(elsewhere, *server.accounts->Find(1));
    panels.Last<Core::MessageOpening>().action();
    trans.Begin();
    StepUntil([this] { return !trans.LastError.empty(); });
    EXPECT_EQ(trans.LastError, "__expired_session");
    EXPECT_EQ(server.accounts->Find(1)->session, elsewhere);
}

// Whatever happens to the attempt to resume, the request on its way keeps its id and is handled once.
TEST_F(ConnectionTest, AServerKilledInMidRequestHandlesItOnce) {
    // The attempt to resume goes through, gets no answer or is refused. Only the refusal calls for
    // a new login.
    for (const Trick& resuming : {Trick(), Trick{Trick::DROP}, Trick::Refuse("__no")}) {
        Arrange([](Practice::Player& player) { player.account->boxInven.Add(101, 5); });
        server.journal.Clear();
        // The server receives the request but its answer is lost, so the client cannot know
        // whether the box was opened and has to send again.
        server.mischief.Plan("_open_box", Trick::DROP);
        server.mischief.Plan("_client_reconnect", resuming);
        trans.Push(Make<OpenBox::Req>(101, 1), Note("box"));
        Loop::Step();
        server.Stop();
        Loop::Run(4);
        server.Start();
        Settle();

        const auto sends = server.journal.Arrived("_open_box");
        ASSERT_EQ(sends.size(), 2u);
        // The same tid lets the server recognise the second send. One box of five is then gone,
        // where handling it twice would leave three.
        EXPECT_EQ(sends[0].tid, sends[1].tid);
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("box success"));
        EXPECT_EQ(FetchAccount()->boxInven[101], 4);
        EXPECT_EQ(CountOf("_client_login"), resuming.Refuses() ? 1u : 0u);
    }
}

TEST_F(ConnectionTest, ReconnectKeepsOnlyPurchasesAndForgetsTheOldHeartbeat) {
    server.mischief.Plan("_heart_beat", Trick::DROP);
    server.mischief.Plan("_abuse_add", Trick::DROP, ALWAYS);
    server.mischief.Plan("_shop_buy_goods", Trick::Refuse("__sold_out"));
    server.mischief.Plan("_client_reconnect", Trick::Delay(1));
    trans.Push(Numbered(1), Note("on its way"));
    trans.AddWaitQueue(Numbered(2), Note("batched"));
    trans.Push(Make<ShopBuyGoods::Req>(), Note("purchase"));
    trans.Push(Numbered(3), Note("queued"));
    // An unanswered heartbeat would close the line at about 10 seconds. Reconnecting at 9.5 with
    // an answer that takes one second puts that moment in the middle of resuming, and the single
    // _client_reconnect below shows that the old limit no longer counts.
    Loop::Run(9.5);

    trans.Reconnect();
    EXPECT_FALSE(trans.IsReady());
    Loop::Run(2);
    // The first three are given up, whether sent, batched or queued. The purchase outlives the
    // reconnect and gets its real answer from the server, so it comes last.
    EXPECT_THAT(heard, ElementsAre("on its way __expire_api_time", "batched __expire_api_time",
                                   "queued __expire_api_time", "purchase __sold_out"));
    EXPECT_TRUE(trans.IsReady());
    EXPECT_EQ(CountOf("_client_reconnect"), 1u);
}

}  // namespace
