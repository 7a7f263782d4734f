/*
 * Follows a cave run on its main screen, with the map, the coins, the stalls, the forks and the
 * pauses. EnterAt places the run at a chosen event and distance, and the tests then let the loop
 * run for measured times so that taps fall just before or after something ends. Most of them guard
 * against leftovers: a countdown, a closed panel or an earlier run that still acts on what comes
 * next. The state of the run is checked next to what the labels and nodes show.
 */
#include "modes/cave/CaveScreen.h"
#include "platform/ads/AdmobAds.h"
#include "practice/outside/Outside.h"
#include "practice/server/Mischief.h"
#include "tests/screens/cave/CaveScreenTest.h"

namespace {

using Practice::Trick;

class CaveRunScreen : public CaveScreenTest {
protected:
    // Waits for the group of buttons, since the choices cannot be tapped while the coins still
    // turn.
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
    // EnterAt leaves the third place of the party empty, which gives three filled slots and one
    // empty.
    EXPECT_EQ(NodePath("CaveMainPanel/objExistSlot").Shown().size(), 3u);
    EXPECT_EQ(NodePath("CaveMainPanel/objEmptySlot").Shown().size(), 1u);

    auto& screen = *panels.As<App::Game::CaveScreen>(CAVE_MAIN_PANEL);
    // The places are metres within the current hundred. At 257 the first two are behind, so only
    // 60 and 97 get a marker. The first 10 m take 20 units each, so 3 m lie at 60. Beyond that a
    // unit is 3 m, so 40 m lie at 200 + 30 / 3 = 210.
    screen.InitMiniMap({27, 37, 60, 97}, 257);
    const auto places = [] {
        std::vector<int> at;
        for (const auto& marker : NodePath("minimapHolderGO/CaveMinimapMarker").Shown())
            at.push_back(marker->LocalPosition().x);
        return at;
    };
    EXPECT_EQ(places(), (std::vector{60, 210}));  // 3 m ahead, and 40
    // At 260 the nearer box is reached and stands at 0. The other is 37 m away, at 200 + 27 / 3 =
    // 209.
    screen.UpdateMiniMap(260);
    EXPECT_EQ(places(), (std::vector{0, 209}));
}

TEST_F(CaveRunScreen, TheNextCaveBringsItsOwnBoxesToTheMap) {
    EnterAt(EMBER, 298, [](App::Net::CaveData& data) { data.trackId = 21; });
    const auto boxes = [&] {
        std::vector<int> metres;
        for (const auto& marker : NodePath("minimapHolderGO/CaveMinimapMarker").Shown()) {
            // Turns the map's scale around: up to 200 there are 20 units to a metre, beyond that 3
            // m to a unit. Adding the distance within the hundred gives back the place of the box.
            const float x = marker->LocalPosition().x, ahead = x <= 200 ? x / 20 : 10 + (x - 200) * 3;
            metres.push_back(static_cast<int>(std::lround(std::fmod(run->TotalDistanceTraveled(), 100) + ahead)));
        }
        return metres;
    };
    // At 298 m no box is left ahead in this cave, so what appears after 300 m belongs to the next
    // one.
    EXPECT_TRUE(boxes().empty());
    ASSERT_TRUE(StepUntil([&] { return run->TotalDistanceTraveled() >= 300; }));
    // The map is read before the rewards are taken, because that leads the run to its result.
    const std::vector<int> shown = boxes();
    run->TakeRewards();
    App::Data::CaveEventManager dice;
    // A second manager, set up from the run's own data, must arrive at the same places as the map
    // shows.
    dice.InitFromSaveData(*run->CData(), 4);
    EXPECT_FALSE(shown.empty());
    EXPECT_EQ(shown, dice.RewardDistList());
}

TEST_F(CaveRunScreen, OneCoinIsTakenHoweverOftenAndLateOneTaps) {
    MeetCoins();
    // Waits for a text that begins with 1 and then 0.9 seconds more, so the tap falls close to the
    // moment when the count itself would choose.
    ASSERT_TRUE(StepUntil([] { return Shows("labelWaitingTimeLC") && Read("labelWaitingTimeLC")[0] == '1'; }));
    Loop::Run(0.9);
    Tap("CoinChoice[2]/button");
    if (Shows("CoinChoice[1]/button")) Tap("CoinChoice[1]/button");
    // Long enough for a late choice by the count to show up as a second coin.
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
    // The answer is held back for 12, longer than the count needs to choose a coin, so a count
    // that went on would show after 11.
    Loop::Run(11);
    EXPECT_EQ(CoinsHeld(), 0u) << "the count runs while the player waits for a draw that is paid for";
    Settle();
    ASSERT_TRUE(StepUntil([] { return Shows("buttonRetryByAds"); }));

    // An advertisement may be left early, fail, or give no answer at all. The last is given up
    // only after the opening time, so that case waits one second longer.
    for (const char* end : {"early", "fail", "silent"}) {
        outside.Plan("Ads.show", end);
        Tap("buttonRetryByAds");
        Loop::Run(end == std::string("silent") ? Platform::AdmobAds::OPENING_SECONDS + 1 : 2);
        // The game must not stay frozen behind an advertisement that has ended.
        EXPECT_GT(run->TimeScale(), 0) << end;
        ASSERT_TRUE(Shows("buttonRetryByAds")) << end;
    }
    // Once the coins are back the count runs again and chooses one by itself.
    EXPECT_TRUE(StepUntil([&] { return CoinsHeld() == 1; }, 12));
}

// With all the coins that the party can carry, the player may leave: a run that is taken up begins with a new draw.
TEST_F(CaveRunScreen, WhoCanCarryNoMoreCoinsMayLeave) {
    EnterAt(COIN, 57, [](App::Net::CaveData& data) {
        for (const auto& member : data.pcList) member->luckyCoinBuffs = std::vector(5, 1011);
    });
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_GOODS_PANEL); }));
    EXPECT_FALSE(Shows("CoinChoice[1]/button")) << "they still turn";
    ASSERT_TRUE(StepUntil([] { return Shows("CaveGoodsPanel/buttonGrp"); }));
    EXPECT_TRUE(run->CData()->luckyCoinToss);
    panels.BackBtnCtrl();
    Loop::Run(10);
    EXPECT_FALSE(run->CData()->luckyCoinToss);
    // The server is asked as well, because a run that is taken up later starts from its data and
    // not from the client's.
    EXPECT_FALSE(Ask<App::Net::CaveGetData>()->caveInfo->data->luckyCoinToss);
    EXPECT_EQ(CoinsHeld(), 5u);
    EXPECT_GT(run->TotalDistanceTraveled(), 57);
}

// The screens come back from the pool.
TEST_F(CaveRunScreen, ASecondRunBeginsWithoutAnythingOfTheFirst) {
    const auto count = [](const char* path) { return NodePath(path).Shown().size(); };
    MeetCoins();
    Tap("CoinChoice[2]/button");
    Loop::Run(1);
    EXPECT_EQ(count("buffSetContaniers/BuffSet"), 2u) << "the game's speed and the coin";
    // Ends the first run with its coin still held, so anything that is kept on a screen would show
    // in the second.
    run->TakeRewards();
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_RESULT_PANEL); }));
    Loop::Run(0.6);
    Tap("CaveResultPanel/buttonClose");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(MAIN_PANEL); }));
    // Fetches the cave data anew, so that the panel offers a new run and not the finished one.
    App::Data::Take(*Ask<App::Net::CaveGetData>());

    Open(CAVE_SETTING_PANEL);
    Tap("CaveSettingPanel/buttonStart");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
    Loop::Run(1);
    EXPECT_EQ(count("buffSetContaniers/BuffSet"), 1u);
    EXPECT_EQ(count("CaveMainPanel/objExistSlot") + count("CaveMainPanel/objEmptySlot"), 4u);
    EXPECT_EQ(Read("labelLuckyCoinBuffCount") + " " + Read("labelDistanceTotal"), "0/5 0M");
}

TEST_F(CaveRunScreen, AStallThatHasClosedLeavesTheFightAlone) {
    EnterAt(STALL);
    for (int box = 0; box < 3; ++box) {
        Tap("CaveGoodsPanel/Pivot/button");
        Settle();
        ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(REWARD_INFO_PANEL); }));
        Loop::Run(0.6);
        // After the third box the reward panel stays open, so that the stall closes beneath it.
        if (box == 2) break;
        panels.BackBtnCtrl();
        Loop::Run(0.6);
    }
    ASSERT_TRUE(StepUntil([&] { return !panels.IsOpen(CAVE_GOODS_PANEL); }));
    // The fight begins while the reward panel still covers the screen. Closing that panel
    // afterwards must not send the party on its way.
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
    // The first fork is answered after 7 seconds. If its timer were still alive, it would close
    // the second fork within the next 7.
    Loop::Run(7);
    Tap("forkItems[1]/button");
    EXPECT_FALSE(Shows("forkGrp"));
    screen.ShowFork(fork);
    Loop::Run(7);
    EXPECT_TRUE(Shows("forkGrp"));
    // While a fork stands, the back key must not pause the run.
    panels.BackBtnCtrl();
    EXPECT_FALSE(run->IsPause());
    // The second fork is now 9 seconds old and has closed by itself, so its time lies between 7
    // and 9 seconds.
    Loop::Run(2);
    EXPECT_FALSE(Shows("forkGrp"));
}

TEST_F(CaveRunScreen, PausesByButtonAndKeyNeverStopARunForGood) {
    EnterAt(EMBER);
    for (int press = 0; press < 41; ++press) {
        panels.BackBtnCtrl();
        // The waits go from 0 to 0.4 seconds in steps of 0.05. Nine is odd, so each wait follows
        // both an opening and a closing press, and the key meets the panel at different points of
        // its movement.
        Loop::Run(0.05 * (press % 9));
    }
    Loop::Run(1);
    // The presses may end with the question open, which rightly holds the run, so it is closed
    // before the check.
    if (panels.IsOpen(CONFRIM_PANEL)) panels.BackBtnCtrl();
    Loop::Run(1);
    EXPECT_FALSE(run->IsPause());
    EXPECT_EQ(run->TimeScale(), 1);
}

}  // namespace
