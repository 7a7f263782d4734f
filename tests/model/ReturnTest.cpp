/*
 * Plays through the return, where the player gives up stage, gold and levels for karma and starts
 * again at stage 1. Return sends the request and lets it settle; the callbacks' answers gather in
 * told, while the battle link records how it was paused and resumed. The practice server can be
 * told to refuse or to lose its answer. Many checks are made twice, before and after a Reload,
 * since the client's own booking must agree with the stored account. Planets, prices, time away
 * and the refund of karma follow.
 */
#include <gmock/gmock.h>
#include "core/settings/CInfo.h"
#include "model/social/Guild.h"
#include "model/units/Helper.h"
#include "model/units/PC.h"
#include "model/user/Links.h"
#include "model/user/OffRewards.h"
#include "net/connection/RunningEvents.h"
#include "net/connection/ServerNotices.h"
#include "net/operations/Characters.h"
#include "net/operations/Returns.h"
#include "net/operations/Stages.h"
#include "tables/Manager.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using Enum::ASSET;
using Practice::Trick;
using testing::ElementsAre;

// Stands in for the device link and keeps the names of the events, so a test can compare them in
// order.
struct Analytics : Data::DeviceLink {
    void SendEvent(const std::string& name) override { events.push_back(name); }
    std::vector<std::string> events;
};

// A player at stage 250 of the story map, with the first hero at level 40.
class ReturnTest : public UserTest {
protected:
    ReturnTest() {
        Prepare([](Practice::Player& player) {
            player.account->stage = player.account->maxLv = 250;
            player.account->nowMax = 249;
            player.Hero(1001)->level.SetValue(40);
            player.SetBalance(ASSET::GOLD, 5000);
            player.Give(ASSET::REBORN_TICKET, 1);
        });
        // The battle supplies the karma that a return is worth: 2500 for a plain one, 5000 for a
        // doubled one.
        battle.reward = 2500;
        // Counts how often the client finds itself out of step with the server and asks for the
        // account again.
        Net::ServerNotices::Inst().OutOfStep.Add([this] { ++reloads; });
    }

    Net::OnNetRecv Caller(std::string name) {
        // The name in front tells whose request was answered, and the order in told shows which
        // answer came first.
        return [=, this](const std::string& result, const auto&, const auto&) { told.push_back(name + " " + result); };
    }
    void Return(bool isDouble = false, int ticket = 0) {
        user.GameRebornReq(user.GetPrice(false, 0).ToNet(), isDouble, Caller("first"), ticket);
        Settle();
    }

    Analytics& analytics = Data::DeviceLink::Use<Analytics>();
    Lines told;
    int reloads = 0;
};

TEST_F(ReturnTest, StartsOverWithTheKarmaAndKeepsTheOldValuesForTheSummary) {
    // Here the reservation is used up by the return. Made with false, as in the next test, it
    // outlives it.
    user.SetReturnReservation(300, 2, true);
    user.SetStage(242);  // a defeat has thrown the party back
    Return(true);
    EXPECT_THAT(told, ElementsAre("first success"));
    EXPECT_THAT(battle.calls, ElementsAre("Pause RETURN", "OnRecvMapGameReturn"));
    EXPECT_THAT(analytics.events, ElementsAre("Tutorial Complete"));
    EXPECT_FALSE(user.GetReturnReservation().isReturnReservation);
    EXPECT_TRUE(user.Decks().Contains(1001) && FetchAccount()->decks.Contains(1001));
    EXPECT_TRUE(Global::Data::Guild().Season);

    const auto summary = user.GetLatestReturnInfo();
    // The summary holds the values from before the return: stage 250, the furthest reached and not
    // the 242 after the defeat, and team level 1, though the party is at 3 afterwards.
    EXPECT_EQ(std::tuple(summary->stageNow, summary->teamLv, summary->isDouble), std::tuple(250, 1, true));
    // The first pass sees what the client made of the reply, the second, after the Reload, what
    // the server stored. If the two disagreed, just one pass would fail.
    for (const char* view : {"as replied", "as stored"}) {
        SCOPED_TRACE(view);
        // 2500 karma doubled is 5000, the 5000 gold are gone, and the doubling took 30 diamonds.
        EXPECT_THAT((Lines{Balance(ASSET::GOLD), Balance(ASSET::KARMA), Balance(ASSET::DIAMOND)}),
                    ElementsAre("0", "5000", "70"));
        EXPECT_EQ(std::tuple(user.Stage(), user.NowMax(), user.PartyLv(), user.Reborn()->count),
                  std::tuple(1, 0, 3, 1));
        EXPECT_EQ(user.FindPC(1001)->Level(), 1);
        Reload();
    }
}

TEST_F(ReturnTest, AScheduledOneLeadsToTheMap) {
    user.SetReturnReservation(200, 2, false);
    Return(false, 1);
    EXPECT_EQ(panels.scene, "Map");
    // A ticket alone does not double: the reward stays at 2500.
    EXPECT_EQ(user.CurExpReward, 2500);
    EXPECT_EQ(Balance(ASSET::REBORN_TICKET), "0");
    EXPECT_TRUE(user.GetReturnReservation().isReturnReservation);
}

TEST_F(ReturnTest, ADoubleTapPaysOnceAndLeavesThePause) {
    user.GameRebornReq("30", true, Caller("first"), 0);
    user.GameRebornReq("30", true, Caller("second"), 0);
    Settle();
    // The second request is turned down at once, while the first is still under way, so its answer
    // comes first. It must not pause or resume the battle, or the running return would be
    // disturbed.
    EXPECT_THAT(told, ElementsAre("second __waiting_message", "first success"));
    EXPECT_THAT(battle.calls, ElementsAre("Pause RETURN", "OnRecvMapGameReturn"));
    EXPECT_EQ(Balance(ASSET::DIAMOND), "70");
}

TEST_F(ReturnTest, ARefusalResumesTheBattle) {
    server.mischief.Plan("_game_reborn", Trick::Refuse("__not_enough_item_count"));
    Return();
    EXPECT_THAT(battle.calls, ElementsAre("Pause RETURN", "Resume RETURN"));
    EXPECT_TRUE(panels.IsOpen(Enum::UI_PANEL::POPUP_PANEL));
    // A clear refusal means that the server changed nothing, so the stage stands and no reload is
    // wanted.
    EXPECT_EQ(std::tuple(user.Stage(), reloads), std::tuple(250, 0));
}

TEST_F(ReturnTest, WithoutAnAnswerTheAccountIsLoadedAgainAndPaidOnce) {
    // The server carries the return out, but its answer is lost each time, until the client gives
    // up.
    server.mischief.Plan("_game_reborn", Trick::DROP, Practice::Mischief::ALWAYS);
    Return(true);
    EXPECT_THAT(told, ElementsAre("first __expire_api_time"));
    EXPECT_THAT(battle.calls, ElementsAre("Pause RETURN", "Resume RETURN"));
    // Without an answer the client can't know whether the return took place, so it resumes the
    // battle and asks for the account. That account shows one doubled return, 5000 karma and 70
    // diamonds, and not a second one.
    EXPECT_EQ(reloads, 1);
    TakeErrors();
    Reload();
    EXPECT_THAT((Lines{Balance(ASSET::KARMA), Balance(ASSET::DIAMOND)}), ElementsAre("5000", "70"));
}

TEST_F(ReturnTest, AnAnswerWithoutItsFieldsReloads) {
    // A refusal carries no more than its result. With the text "success" it passes for a good
    // answer that lacks the fields to apply.
    server.mischief.Plan("_game_reborn", Trick::Refuse("success"));
    Return();
    EXPECT_EQ(TakeErrors().size(), 1u);
    EXPECT_TRUE(panels.IsOpen(Enum::UI_PANEL::POPUP_PANEL));
    EXPECT_EQ(reloads, 1);
}

TEST_F(ReturnTest, APlanetIsLeftBehind) {
    Return();
    const int returns = Table::Reader().MapData[2].ReqRebornCount();
    // The planet opens after a number of returns, so the count is raised to what its row asks for.
    Prepare([=](Practice::Player& player) { player.account->reborn->count = returns; });
    user.ReplaceMapData(Ask<Net::MapIn>(R"({"mapID": 2, "joins": [1001]})")->map);
    battle.reward = 100;
    // Asked for before a stage was cleared there, this is dropped without calling back: told has
    // no line for it.
    user.GameRebornReqForPlanet("", false, Caller("too early"), 0);
    for (int stage = 10; stage <= 40; stage += 10)
        EXPECT_EQ(Ask<Net::MapEnd>(R"({"bClear": 1, "stageNo": )" + std::to_string(stage) + "}")->result, "success");
    user.SetStage(41);
    user.GameRebornReqForPlanet("", false, Caller("planet"), 0);
    Settle();
    EXPECT_THAT(told, ElementsAre("first success", "planet success"));
    for (int load = 0; load < 2; ++load, Reload()) {
        // Leaving the planet does not count as a return of the story map, whose count stays as
        // prepared. The planet keeps a count of its own, now 1, and the highest stage 41.
        EXPECT_EQ(std::tuple(user.CurrentMapID(), user.Stage(), user.Reborn()->count), std::tuple(0, 1, returns));
        EXPECT_EQ(std::tuple(user.GetMapData(2)->reborn->count, user.GetMapData(2)->maxLv), std::tuple(1, 41));
        EXPECT_EQ(Balance(ASSET::KARMA_ACCUM2), "100");
    }
}

TEST_F(ReturnTest, DoublingIsCheaperOnlyWhileAnEventRuns) {
    const auto event = Make<Net::EventItem>();
    event->category = 3;
    event->value = 17;
    event->end = Global::Utils().Secs() + 60;
    Global::Events()->Add(1, event);
    EXPECT_LT(user.GetPrice(false, 4), 30);
    EXPECT_EQ(user.GetPrice(true, 4), 30);
    // The end moves from 60 seconds ahead to 60 seconds ago. The event is still in the list, so
    // the price has to look at its end and not just at its presence.
    event->end -= 120;
    EXPECT_EQ(user.GetPrice(false, 4), 30);
    battle.reward = 1'000'000;
    EXPECT_EQ(user.GetPrice(false, 0), Table::ConstInt("REBORN_REWARD_MAX"));
}

TEST_F(ReturnTest, TimeAwayIsPaidAndCanBeDoubledOnce) {
    Return();
    // The return above left its own calls here, which would spoil the comparison below.
    battle.calls.clear();
    server.MoveClock(600);
    const auto begun =
        Ask<Net::ScenarioBegin>(R"({"reborn": 1, "stageNo": 2, "golds": "7", "slots": [1001], "maxLv": 200})");
    user.ApplyOffReward(*begun->offs, true);
    // Ten minutes away lead from stage 2 to 12, and the doubling adds ten more, to 22. The gold
    // agrees: 20 stages at 7 each are 140.
    EXPECT_THAT(battle.calls, ElementsAre(testing::StartsWith("LoadForce 12"), "OnOffReward"));
    EXPECT_EQ(Global::Data::OffRewards().doubleJump, 22);

    user.ApplyOffReward(*Ask<Net::DoubleOffReward>(), false);
    // The first doubling used the reward up, so a second one finds nothing and takes no diamonds.
    EXPECT_EQ(Ask<Net::DoubleOffReward>()->result, "__not_existed_reward");
    const std::string boxes = Json::Encode(user.BoxInven());
    for (int load = 0; load < 2; ++load, Reload()) {
        EXPECT_EQ(std::tuple(user.Stage(), user.NowMax(), Balance(ASSET::GOLD)), std::tuple(22, 21, "140"));
        EXPECT_EQ(Json::Encode(user.BoxInven()), boxes);
    }
    EXPECT_EQ(Balance(ASSET::DIAMOND), "90");
}

TEST_F(ReturnTest, KarmaIsGivenBackAndNoMoreThanWasPaid) {
    const BigInteger grade = Table::Manager::Inst().GetGradeCost(1);
    Prepare([&](Practice::Player& player) {
        player.account->partyLv = 3;
        player.Grant(Enum::REWARD_TYPE::CHARACTER, 1, 1002);
        // The karma is enough for exactly the two upgrades below. After them it stands at nothing,
        // so one refund must show the price once and both together twice.
        player.SetBalance(ASSET::KARMA, grade * 2);
    });
    for (const int hero : {1002, 3001}) Ask<Net::PcGradeUp>(Make<Net::PcGradeUp::Req>(hero, 1, hero == 3001));
    Reload();
    const auto before = user.FindPC(1002);
    Listen();
    user.InitKarma(1002, Ask<Net::KarmaInit>(Make<Net::KarmaInit::Req>(1002)));
    EXPECT_THAT(Heard(), ElementsAre("Grade 1002 -1", "KARMA " + grade.ToNet(), "DIAMOND 90", "BLUE_TRANSSEAL 0",
                                     "RED_TRANSSEAL 0"));
    // The refund puts a new unit in place of the old one, so a unit looked up before it must be
    // fetched again.
    EXPECT_FALSE(user.FindPC(1002) == before);
    EXPECT_NE(Ask<Net::KarmaInit>(Make<Net::KarmaInit::Req>(1002))->result, "success");

    user.Helper()->LevelUp(7);  // paid for, and not reported yet
    user.InitKarma(3001, Ask<Net::KarmaInit>(Make<Net::KarmaInit::Req>(3001)));
    // The refund takes back the grade but must not undo the level the helper has gained meanwhile.
    EXPECT_EQ(std::tuple(user.Helper()->Grade(), user.Helper()->Level()), std::tuple(0, 7));
    EXPECT_EQ(Balance(ASSET::KARMA), (grade * 2).ToNet());
}

}  // namespace
