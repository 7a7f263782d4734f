/*
 * Plays through what lies around a cave run: choosing the party, buying boosters, going on with a
 * waiting run, the result and the rankings. Each test signs up a player or enters a prepared run,
 * opens a panel and taps it. It then compares three sources: the user's data, the labels on the
 * screen and the server's journal of requests. Team reads the party from the data and Shown reads
 * it from the panel, both with 0 for an empty place, so the two can be compared with the same
 * lists.
 */
#include <gmock/gmock.h>

#include "engine/widgets/ScrollView.h"
#include "modes/cave/CaveScreen.h"
#include "net/records/CaveRanking.h"
#include "screens/cave/ranks/CaveRankInfoPanel.h"
#include "screens/cave/setup/CaveSettingPanel.h"
#include "screens/mine/MineDefenseSlotItemBuyPanel.h"
#include "screens/party/PartyListSlot.h"
#include "tests/screens/cave/CaveScreenTest.h"
#include "tests/support/Cases.h"

namespace {

using namespace App::Net;
using testing::ElementsAre;

class CaveLobby : public CaveScreenTest {
protected:
    using Ids = std::vector<int>;

    Ids Team() const {
        Ids team;
        for (const auto& member : user.CaveInfo->data->pcList) team.push_back(member->idx);
        return team;
    }
    // A place without a hero may give a negative index. It is raised to 0 here, so that the list
    // has the same form as Team.
    static Ids Shown() {
        Ids heroes;
        for (const Ref<Node>& place : NodePath("slotGrid").Single()->Children())
            heroes.push_back(std::max(place->Get<PartyListSlot>()->CharacterIndex(), 0));
        return heroes;
    }
    // Places count from 1: touching place 3 and then a hero fills the third entry of the party.
    static void TapPlace(int place) { NodePath(Text::Format("slotGrid/*[{0}]", place)).Single()->Send("OnClick"); }
};

TEST_F(CaveLobby, PlacesAreFilledAsTheyAreTouchedAndKeepTheirGaps) {
    SignUp();
    Open(CaveSettingPanel::Opening{Ids{1007}});
    // 1006 goes to the touched place 3. 1007 rests today and is not taken. 1004 then gets the
    // first free place, which gives 1004, 0, 1006, 0.
    TapPlace(3);
    Tap("CaveSettingPanel/1006");
    Tap("CaveSettingPanel/1007");
    Tap("CaveSettingPanel/1004");
    EXPECT_EQ(Team(), (Ids{1004, 0, 1006, 0}));
    // Touching a filled place empties it, and the others do not move up.
    TapPlace(1);
    EXPECT_EQ(Team(), (Ids{0, 0, 1006, 0}));
    panels.End(CAVE_SETTING_PANEL);
    // The closing has to finish first, because a panel that is still open keeps its old arguments.
    Loop::Run(0.6);
    Open(CaveSettingPanel::Opening{Ids{1007}});
    EXPECT_EQ(Shown(), (Ids{0, 0, 1006, 0}));

    server.journal.Clear();
    // The clicks are sent directly because Tap runs the loop after each one. Both arrive in the
    // same frame, and only one run may be begun.
    for (int tap = 0; tap < 2; ++tap) NodePath("CaveSettingPanel/buttonStart").Single()->Send("OnClick");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
    Settle();
    EXPECT_EQ(server.journal.Arrived("_cave_init").size(), 1u);
    EXPECT_EQ(Team(), (Ids{0, 0, 1006, 0}));
}

TEST_F(CaveLobby, WhoRestsSinceMidnightLeavesTheParty) {
    TestTables::UseWorld({{"CaveBanCharacter", R"([{"Index": 7, "CharacterID": [1004]}])"}});
    SignUp();
    Open(CAVE_SETTING_PANEL);
    for (const char* hero : {"CaveSettingPanel/1001", "CaveSettingPanel/1004"}) Tap(hero);
    EXPECT_EQ(Team(), (Ids{1001, 1004, 0, 0}));
    // Twelve hours lead past midnight into a day on which 1004 rests, while the panel stays open
    // with the party chosen the day before.
    Time::PassRealTime(12 * 3600);
    Tap("CaveSettingPanel/buttonStart");
    Settle();
    Loop::Run(0.6);
    EXPECT_TRUE(panels.IsOpen(POPUP_PANEL));
    // The start is held back with a popup, and the resting hero leaves a gap instead of moving the
    // others.
    EXPECT_EQ(Team(), (Ids{1001, 0, 0, 0}));
    // The popup has to go before the second tap, which starts the run with 1001 alone.
    panels.BackBtnCtrl();
    Loop::Run(0.6);
    Tap("CaveSettingPanel/buttonStart");
    EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
}

TEST_F(CaveLobby, BootsThatAreBoughtWhileTheCardsAppearMakeEverybodyFaster) {
    // The limit lies between two boosted speeds: 4.7 becomes 5.7 and stays below 5.75, while 4.8
    // would pass it and is held at 5.75, shown as 5.8.
    Cases::UseTables({}, {}, R"({"Cave_Limit_Speed": 5.75})");
    SignUp();
    Open(CAVE_SETTING_PANEL);
    const auto speeds = [] {
        std::vector<std::string> texts;
        for (const Ref<Node>& label : NodePath("labelMissionPower").Shown())
            texts.push_back(label->Get<Label>()->GetText() + (label->Get<Label>()->tint.r > 0 ? " at most" : ""));
        return texts;
    };
    // Cards that have not appeared yet are inactive, so the number of active children tells how
    // far the appearing has come.
    const auto cards = [&] {
        const auto grid = panels.GetActiveBasePanel(CAVE_SETTING_PANEL)->GetNode()->FindBelow("partyItemGrid");
        return std::ranges::count_if(grid->Children(), &Node::IsActive);
    };
    const auto all = cards();
    EXPECT_THAT(speeds(), ElementsAre("4.7 m/s", "4.8 m/s", "4.7 m/s", "4.7 m/s"));
    Tap("BoosterSlot[2]/Picture");
    const auto offer = panels.GetActiveBasePanel(MINE_DEFENCE_BUY_SLOT_ITEM_PANEL)->data;
    // The purchase is kept as its own Action, so that it can be called later, without the buying
    // panel, at an exact moment.
    const Action buyBoots = offer.Get<MineDefenseSlotItemBuyPanel::Opening>(0).onDiamonds;
    panels.CloseAllSubPanel();
    Loop::Run(0.6);

    panels.ShowPanel(CAVE_SETTING_PANEL);
    Loop::Run(0.1);
    // Proves that the purchase below really falls into the time when the cards are still
    // appearing.
    EXPECT_LT(cards(), all);
    buyBoots();
    Loop::Run(0.6);
    // The refresh after the purchase must neither lose the remaining cards nor add any twice.
    EXPECT_EQ(cards(), all);
    EXPECT_THAT(speeds(), ElementsAre("5.7 m/s", "5.8 m/s at most", "5.7 m/s", "5.7 m/s"));
    Tap("CaveSettingPanel/1004");
    Tap("CaveSettingPanel/buttonStart");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
    EXPECT_EQ(Read("labelSpeed"), "5.8 m/s");
}

TEST_F(CaveLobby, ARunThatWaitsCanOnlyBeGoneOnWith) {
    EnterAt(FIGHT, 123.4f);
    panels.LoadStageScene(false);
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(MAIN_PANEL); }));
    // Leaving the cave does not end the run. Fetching the cave data again tells the client that
    // one is waiting.
    App::Data::Take(*Ask<CaveGetData>());
    Open(CaveSettingPanel::Opening{Ids{1004, 1006}});  // who rests today began it on a day of work
    EXPECT_EQ(Read("labelReplayCurrentDistance"), "123 M");
    EXPECT_FALSE(Shows("CaveSettingPanel/partyItemGrid"));
    EXPECT_EQ(Shown(), (Ids{1001, 1004, 0, 1007}));
    // The party of a waiting run is fixed, so touching a place changes nothing, and the booster
    // slot below opens no offer.
    TapPlace(1);
    EXPECT_EQ(Team(), (Ids{1001, 1004, 0, 1007}));
    Tap("BoosterSlot/Picture");
    EXPECT_FALSE(panels.IsOpen(MINE_DEFENCE_BUY_SLOT_ITEM_PANEL));
    server.journal.Clear();
    Tap("CaveSettingPanel/buttonStart");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
    // Going on with a run must not ask the server to begin one.
    EXPECT_TRUE(server.journal.Arrived("_cave_init").empty());
}

TEST_F(CaveLobby, AResultStandsBesideTheOldRecord) {
    // The fraction is cut and not rounded: 1234.9 is shown as 1,234 and becomes the record 1234.
    EnterAt(EMBER, 1234.9f);
    user.SetCaveRecord(Make<CaveRecord>());
    user.CaveRecord()->distanceRecord = 980;
    run->CData()->playTime = 345;
    Open(App::Game::CaveResult());
    EXPECT_EQ(Read("labelDistance") + Read("labelTime"), "1,234 M345 S");
    // The panel still shows the old 980, although the user's record is already 1234 once it has
    // opened.
    EXPECT_EQ(Read("labelBestDistance"), "Best: 980 m");
    EXPECT_TRUE(Shows("CaveResultPanel/Badge"));
    // The result was opened without rewards, so the empty note takes the place of the list.
    EXPECT_TRUE(Shows("objEmpty"));
    EXPECT_EQ(user.CaveRecord()->distanceRecord, 1234);
}

TEST_F(CaveLobby, WhatWasFoundStandsInItsOrderWithEqualThingsInOneLine) {
    using enum App::Enum::REWARD_TYPE;
    SignUp();
    constexpr int GOWN = 100102;
    App::Game::CaveResult result;
    // Equal things lie apart on purpose: gold of 100 and 50 has to become one line of 150, and the
    // two gowns one line of 2. Two different heroes stay two lines.
    for (const auto& [type, count, value] :
         {std::tuple(GOLD, 100, 0), std::tuple(CHARACTER, 1, 1006), std::tuple(COSTUME, 1, GOWN),
          std::tuple(ARMS_BOX, 1, 104), std::tuple(CHARACTER, 1, 1004), std::tuple(GOLD, 50, 0),
          std::tuple(COSTUME, 1, GOWN)})
        result.rewards.push_back(Make<RewardItem>(static_cast<int>(type), count, value));
    Open(result);
    const auto lines = [] {
        std::vector<std::string> texts;
        for (const Ref<Node>& line : NodePath("RewardInfoLine/label").Shown())
            texts.push_back(line->Get<Label>()->GetText());
        return texts;
    };
    EXPECT_THAT(lines(), ElementsAre("[-]Blue Flame x 2", "[-]Golden Chest x 1", "[-]Quellop x 1", "[-]Tavikoo x 1",
                                     "[-]Gold x 150"));

    const auto list = [] { return NodePath("CaveResultPanel/scrollView").Single()->Get<ScrollView>(); };
    EXPECT_EQ(list()->contentPivot, Anchor::CENTRE);
    // The five lines so far stand in the centre. A sixth makes the list hang from the top.
    result.rewards.push_back(Make<RewardItem>(static_cast<int>(DIAMOND), 5, 0));
    panels.End(CAVE_RESULT_PANEL);
    Loop::Run(0.6);
    Open(result);
    EXPECT_EQ(list()->contentPivot, Anchor::TOP);
}

TEST_F(CaveLobby, OnlyYesterdaysPlaceIsRewarded) {
    SignUp();
    const auto reward = Make<RankingReward>();
    // The day before yesterday, today and a text that is no date: none of them may send the
    // request for the reward.
    for (const char* date : {"2026-12-30", "2027-01-01", "not a day"}) {
        reward->rankingDate = date;
        Open(CaveSettingPanel::Opening{.reward = reward});
        Settle();
        EXPECT_TRUE(server.journal.Arrived("_cave_ranking_reward").empty()) << date;
        panels.End(CAVE_SETTING_PANEL);
        Loop::Run(0.6);
    }
}

TEST_F(CaveLobby, WhoHasNotRunHasNoPlace) {
    SignUp();
    Open(CaveRankInfoPanel::Opening{.today = Make<CaveRanking>()});
    // The rows come from a list that is loaded after the panel has opened, so they have to be
    // waited for.
    ASSERT_TRUE(StepUntil([] { return Shows("UserCaveRankItem"); }));
    EXPECT_TRUE(Shows("objMyRankNothing"));
    Tap("UserCaveRankItem[1]");
    EXPECT_TRUE(panels.IsOpen(CAVE_RANK_PARTY_DETAIL_PANEL));
    EXPECT_EQ(NodePath("CaveRankPartyDetailPanel/ResultRankItem").Shown().size(), 4u);
}

TEST_F(CaveLobby, BeforeAnybodyHasRunTodayTheListIsEmptyAndYesterdaysIsNot) {
    server.content.Publish("/live/rank/cave/cave.2027-01-01", "");
    SignUp();
    const auto own = Make<CaveRanking>();
    // The same own place is given for both days, so what differs between the tabs comes from the
    // published lists.
    own->ranking = 7;
    own->context = Make<CaveRanking::Context>();
    Open(CaveRankInfoPanel::Opening{own, own});
    ASSERT_TRUE(StepUntil([] { return Shows("emptyGrp"); }));
    EXPECT_FALSE(Shows("UserCaveRankItem"));
    EXPECT_TRUE(Shows("objMyRankNothing"));
    Tap("buttonTabs[1]");
    ASSERT_TRUE(StepUntil([] { return Shows("UserCaveRankItem"); }));
    EXPECT_FALSE(Shows("emptyGrp"));
    EXPECT_FALSE(Shows("objMyRankNothing"));
    Tap("buttonTabs[2]");
    // Both conditions are in one check, because the rows of the other day have to be gone when the
    // empty note is back.
    EXPECT_TRUE(StepUntil([] { return Shows("emptyGrp") && !Shows("UserCaveRankItem"); }));
}

TEST_F(CaveLobby, AListThatCannotBeReadLeavesNoneOfTheOtherDay) {
    server.content.Publish("/live/rank/cave/cave.2026-12-31", "no list at all");
    SignUp();
    Open(CaveRankInfoPanel::Opening());
    // The rows of the first day must be there before the change of tab, or their absence at the
    // end would prove nothing.
    ASSERT_TRUE(StepUntil([] { return Shows("UserCaveRankItem"); }));
    Tap("buttonTabs[1]");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }));
    EXPECT_FALSE(Shows("UserCaveRankItem"));
    // A list that cannot be read is not an empty one: the popup tells of it, and the empty note
    // stays hidden.
    EXPECT_FALSE(Shows("emptyGrp"));
}

}  // namespace
