#include "modes/cave/CaveScreen.h"
#include "practice/outside/Outside.h"
#include "practice/server/Mischief.h"
#include "tests/screens/cave/CaveScreenTest.h"

namespace {

using Practice::Trick;

class CaveRunScreen : public CaveScreenTest {
protected:
    void MeetCoins() {
        EnterAt(COIN);
        ASSERT_TRUE(StepUntil([] { return Shows("CaveGoodsPanel/buttonGrp"); }));
    }
    size_t CoinsHeld() const { return run->BuffDataList().size(); }
};

TEST_F(CaveRunScreen, TheWayIsShownAsItLies) {
    EnterAt(EMBER, 257.9f);
    EXPECT_EQ(Read("labelDistanceTotal"), "257M");
    EXPECT_EQ(Read("labelDistanceNext"), "3M");
    EXPECT_EQ(NodePath("CaveMainPanel/objExistSlot").Shown().size(), 3u);
    EXPECT_EQ(NodePath("CaveMainPanel/objEmptySlot").Shown().size(), 1u);

    auto& screen = *panels.As<App::Game::CaveScreen>(CAVE_MAIN_PANEL);
    screen.InitMiniMap({27, 37, 60, 97}, 257);
    const auto places = [] {
        std::vector<int> at;
        for (const auto& marker : NodePath("minimapHolderGO/CaveMinimapMarker").Shown())
            at.push_back(marker->LocalPosition().x);
        return at;
    };
    EXPECT_EQ(places(), (std::vector{60, 210}));  // 3 m ahead, and 40
    screen.UpdateMiniMap(260);
    EXPECT_EQ(places(), (std::vector{0, 209}));
}

TEST_F(CaveRunScreen, OneCoinIsTakenHoweverOftenAndLateOneTaps) {
    MeetCoins();
    ASSERT_TRUE(StepUntil([] { return Shows("labelWaitingTimeLC") && Read("labelWaitingTimeLC")[0] == '1'; }));
    Loop::Run(0.9);
    Tap("CoinChoice[2]/button");
    if (Shows("CoinChoice[1]/button")) Tap("CoinChoice[1]/button");
    Loop::Run(10);
    EXPECT_EQ(CoinsHeld(), 1u);
    EXPECT_GT(run->TotalDistanceTraveled(), 57);
}

TEST_F(CaveRunScreen, WhoWaitsTooLongGetsAnyCoin) {
    MeetCoins();
    EXPECT_TRUE(StepUntil([&] { return CoinsHeld() == 1; }, 12));
    EXPECT_FALSE(run->CData()->luckyCoinToss);
}

TEST_F(CaveRunScreen, ARedrawHoldsTheCountAndWhatGoesWrongBringsTheCoinsBack) {
    MeetCoins();
    server.mischief.Plan("_cave_redraw_luckycoin", Trick::Delay(12));
    Tap("buttonRetryByDiamond");
    Loop::Run(11);
    EXPECT_EQ(CoinsHeld(), 0u) << "the count runs while the player waits for a draw that is paid for";
    Settle();
    ASSERT_TRUE(StepUntil([] { return Shows("buttonRetryByAds"); }));

    for (const char* end : {"early", "fail"}) {
        outside.Plan("Ads.show", end);
        Tap("buttonRetryByAds");
        Loop::Run(2);
        EXPECT_FALSE(run->IsPause()) << end;
        ASSERT_TRUE(Shows("buttonRetryByAds")) << end;
    }
    EXPECT_TRUE(StepUntil([&] { return CoinsHeld() == 1; }, 12));
}

TEST_F(CaveRunScreen, AStallThatHasClosedLeavesTheFightAlone) {
    EnterAt(STALL);
    for (int box = 0; box < 3; ++box) {
        Tap("CaveGoodsPanel/Pivot/button");
        Settle();
        ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(REWARD_INFO_PANEL); }));
        Loop::Run(0.6);
        if (box == 2) break;
        panels.BackBtnCtrl();
        Loop::Run(0.6);
    }
    ASSERT_TRUE(StepUntil([&] { return !panels.IsOpen(CAVE_GOODS_PANEL); }));
    run->SetCaveEvent(Table::Reader().CaveEvent[FIGHT], false, false);
    panels.BackBtnCtrl();
    Loop::Run(1);
    EXPECT_FALSE(run->IsTraveling());
}

TEST_F(CaveRunScreen, AnEarlyChoiceLeavesTheNextForkItsOwnTime) {
    EnterAt(EMBER);
    auto& screen = *panels.As<App::Game::CaveScreen>(CAVE_MAIN_PANEL);
    const auto fork = Table::Reader().CaveForked.ValueAt(0);
    screen.ShowFork(fork);
    Loop::Run(7);
    Tap("forkItems[1]/button");
    EXPECT_FALSE(Shows("forkGrp"));
    screen.ShowFork(fork);
    Loop::Run(7);
    EXPECT_TRUE(Shows("forkGrp"));
    panels.BackBtnCtrl();
    EXPECT_FALSE(run->IsPause());
    Loop::Run(2);
    EXPECT_FALSE(Shows("forkGrp"));
}

TEST_F(CaveRunScreen, PausesByButtonAndKeyNeverStopARunForGood) {
    EnterAt(EMBER);
    for (int press = 0; press < 41; ++press) {
        panels.BackBtnCtrl();
        Loop::Run(0.05 * (press % 9));
    }
    Loop::Run(1);
    if (panels.IsOpen(CONFRIM_PANEL)) panels.BackBtnCtrl();
    Loop::Run(1);
    EXPECT_FALSE(run->IsPause());
    EXPECT_EQ(run->TimeScale(), 1);
}

}  // namespace
