/*
 * Drives a client session against a scripted server and checks what reaches the player when the
 * server speaks up on its own. Results such as "__block" go through CheckCriticalResult, which
 * picks a screen, may end the session and keeps the text in LastError; other pushes go to the
 * listeners on notices. Handlers and listeners write to the shared list heard, so its order is the
 * order of delivery. Time passes only where a test steps or runs the loop, so pushes posted
 * earlier wait until then.
 */
#include "net/connection/RunningEvents.h"
#include "net/operations/Guilds.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "tables/texts/UIText.h"
#include "tests/net/connection/LineTest.h"
#include "tests/support/RecordedPlayer.h"

namespace {
using namespace App::Net;
using testing::ElementsAre;
using NoticesTest = LineTest;

TEST_F(NoticesTest, ANoticeFollowedAtOnceByACloseIsShown) {
    server.mischief.Plan("*", {Trick::NOTICE, 0, "__in_maintenance.soon"});
    trans.PushSync(Numbered(1), Note("modal"));
    Loop::Run(20);
    EXPECT_THAT(panels.open, ElementsAre(Id::APPLICATION_QUIT));
    EXPECT_EQ(panels.Last<Core::MessageOpening>().text, Util::UIText("UI_ETC_082"));
    // LastError keeps the result whole, with the part after the dot, although the panel shows only
    // the fixed text.
    EXPECT_EQ(trans.LastError, "__in_maintenance.soon");
    // The notice takes the place of an answer: in twenty seconds the modal handler hears nothing,
    // and the close that follows starts no reconnect.
    EXPECT_TRUE(heard.empty());
    EXPECT_EQ(CountOf("_client_reconnect"), 0u);
}

TEST_F(NoticesTest, CriticalResultsShowTheirScreens) {
    notices.Blocked.Add([&](const Ref<Account>& blocked) { heard.push_back(blocked->uid); });
    // A block carries begin, end and uid after its name, the times in seconds. 54000 is 15:00 on 1
    // January in UTC and 140399 is 14:59:59 on the 2nd; both must print as 2 January, which holds
    // only at nine hours ahead of UTC (00:00:00 and 23:59:59). "__block.never" lacks these fields,
    // so both dates stay empty around the tilde.
    const std::tuple<const char*, Id, std::string> cases[] = {
        {"__update_app", Id::APPLICATION_UPGRADE, Util::UIText("UI_ETC_096")},
        {"__expired_session", Id::APPLICATION_QUIT, Util::UIText("UI_ETC_097")},
        {"__abuse_block", Id::APPLICATION_QUIT, Util::UIText("UI_ETC_243")},
        {"__block.54000.140399.12345", Id::BLOCK_PANEL, Util::UIText("UI_ETC_139") + " 1970-01-02 ~ 1970-01-02"},
        {"__block.never", Id::BLOCK_PANEL, Util::UIText("UI_ETC_139") + "  ~ "},
    };
    for (const auto& [result, screen, message] : cases) {
        panels.open.clear();
        // The case before left the session terminated, so it must begin anew for IsTerminated to
        // prove anything.
        trans.Begin();
        EXPECT_TRUE(trans.CheckCriticalResult(result) && trans.IsTerminated()) << result;
        EXPECT_EQ(panels.shown.back().id, screen) << result;
        EXPECT_EQ(panels.Last<Core::MessageOpening>().text, message);
    }
    // Only the two block cases raise Blocked; the one without a uid still does, with an empty
    // string.
    EXPECT_THAT(heard, ElementsAre("12345", ""));
    // A shared prefix is not enough: "__blocked" is no block, and "__reload_client" counts only
    // without a suffix.
    for (const char* harmless : {"", "success", "__blocked", "__reload_client.1"})
        EXPECT_FALSE(trans.CheckCriticalResult(harmless)) << harmless;
}

TEST_F(NoticesTest, ABlockStopsTheSessionWhateverFailsOnTheWay) {
    // The listener fails in the middle of the block, yet the session must still end and the panel
    // open, with the failure logged once.
    notices.Blocked.Add([](const Ref<Account>&) { throw GameError("no model"); });
    server.Push("_session_notify", R"({"result": "__block"})");
    Loop::Step();
    EXPECT_TRUE(trans.IsTerminated() && panels.IsOpen(Id::BLOCK_PANEL));
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(NoticesTest, TheLogoOnlyRemembersACriticalResult) {
    panels.scene = "Logo";
    // In the Logo scene the result still counts as critical and is stored, but no panel is shown
    // and the session stays up.
    EXPECT_TRUE(trans.CheckCriticalResult("__update_app"));
    EXPECT_EQ(trans.LastError, "__update_app");
    EXPECT_TRUE(panels.shown.empty() && !trans.IsTerminated());
}

// Builds on EngineTest instead of LineTest, so the test has to install its own recording panels
// before it provokes a block.
struct BeforeTablesTest : EngineTest {};

TEST_F(BeforeTablesTest, ABlockIsToldInTheStartUpTexts) {
    auto& panels = Core::Panels::Use<RecordedPanels>();
    EXPECT_TRUE(ApiTrans::Inst().CheckCriticalResult("__block.0.86400.7"));
    EXPECT_THAT(panels.Last<Core::MessageOpening>().text, testing::ContainsRegex("1970-01-01.*1970-01-02"));
    // A start-up text is found under its key; an unknown key comes back as the key itself, not as
    // the second argument.
    EXPECT_NE(Util::UIText("UI_ETC_140", "unused"), "UI_ETC_140");
    EXPECT_EQ(Util::UIText("UI_NO_SUCH_KEY", "unused"), "UI_NO_SUCH_KEY");
}

TEST_F(NoticesTest, AReloadWhileAModalRequestWaitsLoadsTheAccountAndPlaysOn) {
    // Reconnect ends the waiting modal request with "__expire_api_time" before the account is
    // asked for, hence the order in heard. It must also release the modal wait, or "later" would
    // be turned away.
    notices.ReloadWanted.Add([&] {
        trans.Reconnect();
        trans.Push(Make<AccountGet::Req>(), Note("account"));
    });
    // A plan without ALWAYS is used up by one request, so the second "_abuse_add" succeeds.
    server.mischief.Plan("_abuse_add", Trick::Refuse("__reload_client"));
    trans.PushSync(Numbered(1), Note("refused"));
    Settle();
    trans.PushSync(Numbered(2), Note("later"));
    Settle();
    EXPECT_THAT(heard, ElementsAre("refused __expire_api_time", "account success", "later success"));
    EXPECT_TRUE(panels.open.empty());
}

TEST_F(NoticesTest, PushesReachTheirListeners) {
    notices.Achieved.Add([&](const StringMap<int>& progress) { heard.push_back(Json::Encode(progress)); });
    notices.GuildChatted.Add([&] { heard.push_back("chat"); });
    notices.GuildMember.Add(
        [&](const Ref<AckBase>& ack) { heard.push_back(Text::Of(ack.As<GuildMemNotify::Ack>()->gid)); });
    notices.RaidInfo.Add([](const Ref<AckBase>&) { throw GameError("no raid"); });
    notices.GuildMissionsStored.Add([&] { heard.push_back("missions"); });

    server.Push("_session_notify", R"({"_achieve": {"7": 3}})");
    for (const char* api : {"_unknown", "_raid_info_notify", "_guild_chat_notify", "_guild_mission_notify"})
        server.Push(api);
    server.Push("_guild_mem_notify", R"({"gid": 42})");
    // These go straight into the receiver, while the pushes above wait for the loop; that is why
    // the Base64 error comes before "no raid". The five broken texts leave just that one error,
    // and neither they nor the throwing raid listener keep later pushes from being heard.
    for (const char* broken : {"", "{", "x", "not a frame", "{\"tid\": []}"}) trans.OnRecvMessage(broken);
    Loop::Run(0.2);
    EXPECT_THAT(heard, ElementsAre(R"({"7":3})", "chat", "missions", "42"));
    EXPECT_THAT(TakeErrors(), ElementsAre("The text is not Base64.", "no raid"));
}

TEST_F(NoticesTest, HeartbeatsBringMailAndNewEventsWhichAreAnnouncedOnce) {
    Core::Player::Use<RecordedPlayer>();
    int unread = 0;
    notices.UnreadMails.Add([&](int count) { unread = count; });
    notices.InBoxListed.Add([&](const Ref<AckBase>&) { heard.push_back("mails"); });
    trans.OnEventRecv.Add([&] { heard.push_back("events"); });
    server.Edit([](Practice::Player& player) {
        player.notes.Page<Practice::Mailbox>().Deliver(Make<InBox>());
        // Row 13 is announced before row 1, and the popups follow in that order, not by rising
        // idx. The doubled braces in the format stand for single ones, giving {"idx": 13, "value":
        // 13, ...}.
        for (const int row : {13, 1}) {
            const auto event = Make<EventItem>();
            Json::DecodeInto(Text::Format(R"({{"idx": {0}, "value": {0}, "category": 3, "end": 9e9}})", row), *event);
            player.world.Page<Practice::EventNotes>().Announce(event);
        }
    });

    // Long enough for the first popup but not for the second, which shows that they are spaced
    // out. The twenty seconds after it bring the second and repeat neither.
    Loop::Run(5 + 2 + 0.5);
    EXPECT_THAT(battle.calls, ElementsAre("OnSystemPopup 2 13"));
    Loop::Run(20);
    EXPECT_THAT(battle.calls, ElementsAre("OnSystemPopup 2 13", "OnSystemPopup 2 1"));
    EXPECT_EQ(unread, 1);

    server.Push("_heart_beat", R"({"guildGiftInboxCheck": true, "eventVersion": 3})");
    Loop::Run(0.2);
    // The list covers the whole test, so the single "events" shows that the pushed heartbeat did
    // not make the events arrive twice.
    EXPECT_THAT(heard, ElementsAre("mails", "events", "mails"));
}

}  // namespace
