/*
 * Drives the dungeon screens against a practice server and reads back what the player would see:
 * which dungeons are open, the keys left, levels, rewards and prices. A test puts a record in
 * place with Have(), brings up a screen with Open(), acts through Click() and compares labels,
 * covers and balances. Have() has to come before Open(), since it rebuilds the client's model that
 * the screen draws from. The last test needs no screen and checks two small calculations.
 */
#include <gmock/gmock.h>

#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "model/rules/Dungeons.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "screens/dungeon/DgRewardInfoPanel.h"
#include "tables/rows/CDungeonData.h"
#include "tests/support/AnnouncedEvents.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using App::Net::Dungeon;
using Global::Data::User;
using Practice::Player;

class DungeonScreens : public ServerTest {
protected:
    static constexpr int LIBRARY = 1, ATTIC = 3;  // of which the attic is closed on Fridays

    DungeonScreens() { User().Init(account); }

    // The player has that record of a dungeon, here and at the server.
    void Have(int dungeon, const std::string& record) {
        Arrange([&](Player& player) {
            player.SetBalance(ASSET::DIAMOND, 100);
            player.account->dungeons.Add(dungeon, Make<Dungeon>(dungeon));
            Json::DecodeInto(record, *player.account->dungeons[dungeon]);
        });
        // The model was filled from the account as it was before, so it is emptied and read again;
        // otherwise the screens would not know the new record.
        User().Reset();
        User().Init(account);
        Global::UI::Data().Dungeon().SetDungeon(dungeon, 1);
    }
    void Open(UI_PANEL screen, Args arguments = {}) {
        panels.CloseAllSubPanel();
        panels.End(screen);
        panels.ShowPanel(screen, std::move(arguments));
        Loop::Run(1);
    }
    // The opening names its own panel through PANEL. A bare panel id still goes to the overload
    // above, because a non-template function wins when both match equally well.
    template <class Opening>
    void Open(Opening opening) {
        Open(Opening::PANEL, {std::move(opening)});
    }
    static void Click(const std::string& path) {
        NodePath(path).Single()->Send("OnClick");
        Settle();
        Loop::Run(0.5);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Text(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(DungeonScreens, OpenOnTheirDaysAndForAnEventAlways) {
    stepsConnection = false;  // the server would tell of its own events
    Open(DUNGEON_PANEL);
    EXPECT_EQ(NodePath("DgSelecterItem").Shown().size(), 3u);
    EXPECT_EQ(Text("DgSelecterItem[1]/LBDgInfoOpenWeek"), "Open every day");
    EXPECT_EQ(Text("DgSelecterItem[2]/LBDgInfoOpenWeek"), "Sun, Mon, Wed, Fri");
    EXPECT_TRUE(Shows("DgSelecterItem[3]/GOCoverGrp"));

    Global::Events() = Cases::Announced(R"([[10, "2027-01-01 00:00", "2027-01-01 12:01"]])");
    Open(DUNGEON_PANEL);
    EXPECT_EQ(NodePath("DgSelecterItem").Shown().size(), 5u);
    EXPECT_FALSE(Shows("GOCoverGrp"));
    EXPECT_TRUE(Shows("DgSelecterItem[3]/GOEventIcon"));
    // The clock starts at about noon and the event runs until 12:01, so 70 seconds are enough to
    // get past its end.
    Loop::Run(70);
    Open(DUNGEON_PANEL);
    EXPECT_TRUE(Shows("DgSelecterItem[3]/GOCoverGrp")) << "the event is over";
    EXPECT_FALSE(Shows("GOEventIcon"));
}

TEST_F(DungeonScreens, MidnightOpensOthersAndBringsKeys) {
    User().DungeonTicket()->AddTicket(-2);
    Open(DUNGEON_PANEL);
    EXPECT_EQ(Text("LBDgKeyCount"), "3/5");
    EXPECT_THAT(Text("LBDgKeyTimer"), testing::StartsWith("11:59:"));

    // Twelve hours from noon lead into Saturday. The server's clock moves first, and the client is
    // then given the new time.
    server.MoveClock(12 * 3600);
    Global::Utils().SetServerTime(server.Now());
    Loop::Run(1);
    EXPECT_EQ(Text("LBDgKeyCount"), "5/5");
    EXPECT_TRUE(Shows("DgSelecterItem[2]/GOCoverGrp")) << "it is Saturday";
    EXPECT_FALSE(Shows("DgSelecterItem[3]/GOCoverGrp"));
}

TEST_F(DungeonScreens, WhatWasPaidForIsNotShutAwayWithTheDay) {
    Have(ATTIC, R"({"_t": 1, "_s": 301, "_l": 4, "_l2": 3})");
    Open(DUNGEON_PANEL);
    EXPECT_FALSE(Shows("DgSelecterItem[3]/GOCoverGrp"));
    EXPECT_EQ(Text("DgSelecterItem[3]/LBDgEnterInfo"), "Go on");
    // The click down must leave the level at 3, the one of the run: in the open library the same
    // click leads from 3 to 2.
    Click("DgSelecterItem[3]/GODownBtn");
    EXPECT_EQ(Text("DgSelecterItem[3]/LBLevelInfo"), "3");
}

TEST_F(DungeonScreens, AnotherDepthTakesTheWayAndAnotherKey) {
    Have(LIBRARY, R"({"_t": 1, "_s": 101, "_l": 4, "_l2": 3})");
    Open(DUNGEON_PANEL);
    // Levels run from 1 to 4 here. The second click up and the last click down press against the
    // ends and change nothing.
    const std::pair<const char*, const char*> steps[] = {{"GOUpBtn", "4"},   {"GOUpBtn", "4"},   {"GODownBtn", "3"},
                                                         {"GODownBtn", "2"}, {"GODownBtn", "1"}, {"GODownBtn", "1"}};
    for (const auto& [button, level] : steps) {
        Click("DgSelecterItem[1]/" + std::string(button));
        EXPECT_EQ(Text("DgSelecterItem[1]/LBLevelInfo"), level);
        EXPECT_EQ(Text("DgSelecterItem[1]/LBDgEnterInfo"), std::string_view(level) == "3" ? "Go on" : "Enter");
    }

    // The loop leaves the level at 1 while the run stands at 3, so starting has to ask first. The
    // refused request still counts as answered, hence one entry after the confirmation.
    server.mischief.Plan("_dungeon_level_up", Practice::Trick::Refuse("__not_saved"));
    const auto asked = [this] { return server.journal.Answered("_dungeon_level_up").size(); };
    Open(DUNGEON_JOIN_PANEL);
    Click("buttonStart");
    EXPECT_EQ(asked(), 0u) << "the run at the third level would be lost";
    Click("ConfirmPanel/buttonYes");
    EXPECT_EQ(asked(), 1u);
}

TEST_F(DungeonScreens, TheForkHasACardForEachOfThreeWays) {
    Have(LIBRARY, R"({"_t": 1, "_s": 101, "_c": [101], "_l": 9, "_l2": 5, "_rr": {"1": 1001, "3": 1004}})");
    Open(App::UI::DungeonForkOpening{101, true});
    EXPECT_EQ(NodePath("DgForkRewardItem").Shown().size(), 2u);
    EXPECT_EQ(Text("DgForkRewardItem[2]/LBGradeName"), "[Legendary]");
    Click("GOResetBtn");
    // A reset costs 30: 100 diamonds become 70. The 29 set further down are one short, which
    // brings up the cover.
    EXPECT_EQ(User().Assets()[ASSET::DIAMOND]->Value(), 70);
    EXPECT_EQ(User().GetDungeon(LIBRARY)->RouteReward().Keys(),
              FetchAccount()->dungeons[LIBRARY]->RouteReward().Keys());

    User().Assets()[ASSET::DIAMOND]->SetCost("29");
    Open(App::UI::DungeonForkOpening{101, true});
    EXPECT_TRUE(Shows("GOResetCoverBtn"));
    Open(App::UI::DungeonForkOpening{101, false});
    EXPECT_TRUE(Shows("DgForkNextItem")) << "a lost one is fought again";
    EXPECT_FALSE(Shows("DgForkRewardItem"));
}

TEST_F(DungeonScreens, AChainsPriceFollowsWhatIsKeptAndRefusalsTakeNothing) {
    Have(LIBRARY, R"({"_t": 4, "_s": 114, "_r": 1, "_c": [114], "continueCnt": 3,
                      "continueRwd": {"box": {"101": 2, "103": 1}, "arms": [1001, 1002, 1003], "count": 1}})");
    Open(DUNGEON_CLEAR_CHAIN_PANEL);
    const auto weapons = [] { return User().GetDungeon(LIBRARY)->continueRwd->arms; };
    // Each click turns the keeping of a card on or off, and the price follows the number kept: 10
    // for none, 15 for one, 20 for two, 30 for three. In the end only card 3 is kept.
    const std::pair<int, const char*> steps[] = {{1, "15"}, {3, "20"}, {2, "30"}, {1, "20"}, {2, "15"}};
    EXPECT_EQ(Text("LBResetDiaCost"), "10");
    for (const auto& [card, price] : steps) {
        // The leading colons are needed because the fixture's own Text() hides the namespace of
        // that name.
        Click(::Text::Format("DGClearWeaponItem[{0}]", card));
        EXPECT_EQ(Text("LBResetDiaCost"), price);
        EXPECT_EQ(Shows("GOResetBtnCover"), std::string_view(price) == "30") << "all are kept";
    }

    server.mischief.Plan("_dungeon_reset_reward", Practice::Trick::Refuse("__not_saved"));
    Click("DgClearChainPanel/GOResetBtn");
    // The refused reset leaves the three weapons as they were; the second click is let through.
    // The balance of 85 is 100 less one payment of 15, so the refusal took nothing.
    EXPECT_EQ(weapons(), (std::vector{1001, 1002, 1003}));
    Click("DgClearChainPanel/GOResetBtn");
    EXPECT_EQ(weapons()[2], 1003) << "it was kept";
    EXPECT_EQ(User().Assets()[ASSET::DIAMOND]->Value(), 85);

    server.mischief.Plan("_dungeon_reward_get", Practice::Trick::Refuse("__not_saved"));
    Click("DgClearChainPanel/GOQuitBtnGrp");
    EXPECT_TRUE(panels.IsOpen(DUNGEON_QUIT_PANEL)) << "the player decides";
    EXPECT_EQ(weapons().size(), 3u);
}

TEST_F(EngineTest, ChancesHaveNoZerosAtTheirEnd) {
    // Rates are in hundredths of a percent: 1234 is 12.34, and 1050 loses just its last zero.
    const std::pair<int, const char*> cases[] = {
        {2500, "25"}, {1250, "12.5"}, {1234, "12.34"}, {1050, "10.5"}, {5, "0.05"}};
    for (const auto& [rate, text] : cases) EXPECT_EQ(DgRewardInfoPanel::parcent(rate), text);

    TestTables::UseWorld(
        {{"DungeonData", R"([{"ID": 1, "DungeonID": 1, "RewardArmCount": 1.5, "RewardArmCountInc": 0.5}])"}});
    // The increment is half a weapon and the result a whole number, so neighbouring arguments can
    // share one: 3 and 4 both give 3.
    EXPECT_EQ(App::Data::DungeonArmCount(Table::Reader().DungeonData[1], 3), 3);
    EXPECT_EQ(App::Data::DungeonArmCount(Table::Reader().DungeonData[1], 4), 3);
}

}  // namespace
