#include "modes/cave/CaveScreen.h"
#include "net/records/CaveRanking.h"
#include "tests/screens/cave/CaveScreenTest.h"

namespace {

using namespace App::Net;

class CaveLobby : public CaveScreenTest {
protected:
    std::vector<int> Team() const {
        std::vector<int> team;
        for (const auto& member : user.CaveInfo->data->pcList) team.push_back(member->idx);
        return team;
    }
    static void TapPlace(int place) { NodePath(Text::Format("slotGrid/*[{0}]", place)).Single()->Send("OnClick"); }
    using Ids = std::vector<int>;
};

TEST_F(CaveLobby, PlacesAreFilledAsTheyAreTouchedAndKeepTheirGaps) {
    SignUp();
    Open(CAVE_SETTING_PANEL, {Ids{1007}});
    TapPlace(3);
    Tap("CaveSettingPanel/1006");
    Tap("CaveSettingPanel/1007");
    Tap("CaveSettingPanel/1004");
    EXPECT_EQ(Team(), (Ids{1004, 0, 1006, 0}));
    TapPlace(1);
    EXPECT_EQ(Team(), (Ids{0, 0, 1006, 0}));

    server.journal.Clear();
    Tap("CaveSettingPanel/buttonStart");
    if (Shows("CaveSettingPanel/buttonStart")) Tap("CaveSettingPanel/buttonStart");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
    Settle();
    EXPECT_EQ(server.journal.Arrived("_cave_init").size(), 1u);
    EXPECT_EQ(Team(), (Ids{0, 0, 1006, 0}));
}

TEST_F(CaveLobby, ARunThatWaitsCanOnlyBeGoneOnWith) {
    EnterAt(FIGHT, 123.4f);
    panels.LoadStageScene(false);
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(MAIN_PANEL); }));
    App::Data::Take(*Ask<CaveGetData>());
    Open(CAVE_SETTING_PANEL, {Ids{1006}});
    EXPECT_EQ(Read("labelReplayCurrentDistance"), "123 M");
    EXPECT_FALSE(Shows("CaveSettingPanel/partyItemGrid"));
    TapPlace(1);
    EXPECT_EQ(Team(), (Ids{1001, 1004, 0, 1007}));
    Tap("BoosterSlot/Picture");
    EXPECT_FALSE(panels.IsOpen(MINE_DEFENCE_BUY_SLOT_ITEM_PANEL));
    server.journal.Clear();
    Tap("CaveSettingPanel/buttonStart");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
    EXPECT_TRUE(server.journal.Arrived("_cave_init").empty());
}

TEST_F(CaveLobby, AResultStandsBesideTheOldRecord) {
    EnterAt(EMBER, 1234.9f);
    user.SetCaveRecord(Make<CaveRecord>());
    user.CaveRecord()->distanceRecord = 980;
    run->CData()->playTime = 345;
    Open(CAVE_RESULT_PANEL, {App::Game::CaveResult()});
    EXPECT_EQ(Read("labelDistance") + Read("labelTime"), "1,234 M345 S");
    EXPECT_EQ(Read("labelBestDistance"), "Best: 980 m");
    EXPECT_TRUE(Shows("CaveResultPanel/Badge"));
    EXPECT_TRUE(Shows("objEmpty"));
    EXPECT_EQ(user.CaveRecord()->distanceRecord, 1234);
}

TEST_F(CaveLobby, OnlyYesterdaysPlaceIsRewarded) {
    SignUp();
    const auto reward = Make<RankingReward>();
    for (const char* date : {"2026-12-30", "2027-01-01", "not a day"}) {
        reward->rankingDate = date;
        Open(CAVE_SETTING_PANEL, {Ids(), reward});
        Settle();
        EXPECT_TRUE(server.journal.Arrived("_cave_ranking_reward").empty()) << date;
        panels.End(CAVE_SETTING_PANEL);
        Loop::Run(0.6);
    }
}

TEST_F(CaveLobby, WhoHasNotRunHasNoPlace) {
    SignUp();
    Open(CAVE_RANK_INFO_PANEL, {nullptr, Make<CaveRanking>()});
    ASSERT_TRUE(StepUntil([] { return Shows("UserCaveRankItem"); }));
    EXPECT_TRUE(Shows("objMyRankNothing"));
    Tap("UserCaveRankItem[1]");
    EXPECT_TRUE(panels.IsOpen(CAVE_RANK_PARTY_DETAIL_PANEL));
    EXPECT_EQ(NodePath("CaveRankPartyDetailPanel/ResultRankItem").Shown().size(), 4u);
}

TEST_F(CaveLobby, AListThatCannotBeReadLeavesNoneOfTheOtherDay) {
    server.content.Publish("/live/rank/cave/cave.2026-12-31", "no list at all");
    SignUp();
    Open(CAVE_RANK_INFO_PANEL, {nullptr, nullptr});
    ASSERT_TRUE(StepUntil([] { return Shows("UserCaveRankItem"); }));
    Tap("buttonTabs[1]");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }));
    EXPECT_FALSE(Shows("UserCaveRankItem"));
    EXPECT_FALSE(Shows("emptyGrp"));
}

}  // namespace
