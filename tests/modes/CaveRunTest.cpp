/*
 * Plays cave runs frame by frame and checks what is saved, paid, fought and shown. CaveWalk buys
 * its run from the practice server, walks it with fixed choices, and can drop it and enter again
 * from what the server has kept. The other tests enter records they make themselves, set an event
 * or a gauge directly, and then step the run. What the player would see or press is read from and
 * called through the hud and the panels of the fixture.
 */
#include "tests/modes/CaveRunTest.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/rules/Fevers.h"
#include "model/rules/Places.h"
#include "practice/server/Mischief.h"
#include "tables/rows/CCave.h"
#include "tables/rows/CCaveBuffInfo.h"

namespace {
using namespace App;
using Enum::UI_PANEL;
using Enum::UNIT_GROUP;

// Rows of the CaveEvent table that the tests begin by hand.
constexpr int EMBER = 405, FIGHT = 2010, BOSS = 3012, REVIVAL = 814;
constexpr float FRAME = 1 / 30.0f;

// A run that the practice server knows, played by a hand that always takes the first choice.
class CaveWalk : public CaveRunTest {
protected:
    // The diamonds must be on the account before the run is bought, and the answer taken in before
    // it is entered, since Enter reads the data from the user.
    CaveWalk() {
        Prepare([](Practice::Player& player) { player.SetBalance(Enum::ASSET::DIAMOND, 1000); });
        Buy();
        run = Enter(user.CaveInfo->data);
    }

    // Apart from the constructor because ASSERT needs a function that returns void. A failure
    // leaves this function but not the constructor.
    void Buy() {
        const auto request = Make<Net::Caveinit::Req>();
        request->data = NewRecord();
        const auto ack = Ask<Net::Caveinit>(request);
        ASSERT_EQ(ack->result, "success");
        Data::Take(*ack);
    }

    // As after a start of the game.
    void TakeUp() {
        run->RemoveItems();
        run->RemoveAll();
        // Fetched from the server again, so the new run knows what was saved and nothing that the
        // old one held in memory.
        Data::Take(*Ask<Net::CaveGetData>());
        run = Enter(user.CaveInfo->data);
    }

    // The heroes of a new account need help with their fights.
    bool WalkTo(float metres) {
        // Also stops, and returns true, when the run has ended, so callers that care must ask
        // IsCaveEnded. False means that 20'000 frames, about 11 minutes of play, were not enough.
        for (int frame = 0; run->TotalDistanceTraveled() < metres && !run->IsCaveEnded(); ++frame) {
            if (frame > 20'000) return false;
            // Every 90 frames, or three seconds, whoever stands in the way falls.
            if (frame % 90 == 0) run->KillAll();
            run->Next(FRAME);
            // Lets the requests and answers of the game move on along with the frames.
            Loop::Step();
            if (const Game::CaveOffer offer = TakeOffer(); offer.coins)
                run->OnLuckyCoinClicked(offer.coins->buffList[0], offer.coins->pcIdxList[0]);
            else if (!offer.goods.empty())
                run->OnShopBuy();
            if (std::exchange(hud->fork, {})) run->OnForkClicked(0);
        }
        Settle();
        return true;
    }

    // The track, the event, the number of draws and the ten slots. Equal draws from the same seed
    // mean that later picks will agree as well.
    std::vector<int> Ahead() const {
        std::vector<int> events{run->ceManager.CurrentTrackIdx(), run->currentEvent.Idx(),
                                run->ceManager.RandomIndex()};
        for (int slot = 0; slot < 10; ++slot) events.push_back(run->ceManager.GetCaveEvent(slot).Idx());
        return events;
    }

    void LoseAll() {
        for (const auto& unit : Game::UnitList(run->UnitsOf(UNIT_GROUP::PLAYER))) unit->ForceDie(false);
        // The run finds out about the deaths in its own steps, and then offers its end through the
        // hud.
        for (int i = 0; i < 3; ++i) run->Next(FRAME);
    }

    Ref<Run> run;
};

TEST_F(CaveWalk, ARunIsCutOffAnywhereAndTakenUpWithTheSameThingsAhead) {
    const int tickets = user.CaveTicket()->Count();
    TakeUp();  // before anything was saved
    EXPECT_EQ(run->TotalDistanceTraveled(), 0);
    for (const float metres : {35.0f, 108.0f, 171.0f, 230.0f, 300.0f}) {
        ASSERT_TRUE(WalkTo(metres));
        const auto saved = run->CData();
        ASSERT_FALSE(run->IsCaveEnded()) << run->TotalDistanceTraveled();
        const std::vector<int> ahead = Ahead();
        const int boxes = saved->GetRewardCount();
        TakeUp();
        // What was saved may lie behind, but by less than 25 metres: after 108 the run is taken up
        // between 83 and 109.
        EXPECT_LE(run->TotalDistanceTraveled(), metres + 1);
        EXPECT_GT(run->TotalDistanceTraveled(), metres - 25);
        // Walking the lost stretch again must give the same things ahead and the same boxes, none
        // twice and none missing.
        WalkTo(metres);
        EXPECT_EQ(Ahead(), ahead);
        EXPECT_EQ(run->CData()->GetRewardCount(), boxes);
    }
    EXPECT_GT(run->CData()->GetRewardCount(), 2);
    EXPECT_TRUE(panels.TimesShown(UI_PANEL::POPUP_PANEL) == 0) << "something was refused";

    run->TakeRewards();
    Settle();
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::CAVE_RESULT_PANEL));
    // The record counts whole metres, rounded down.
    EXPECT_EQ(FetchAccount()->caveRecord->distanceRecord, std::floor(run->TotalDistanceTraveled()));
    EXPECT_EQ(Ask<Net::CaveGetData>()->caveInfo->data->eventId, 0);
    EXPECT_LE(user.CaveTicket()->Count(), tickets);
}

TEST_F(CaveWalk, ALostRunIsSavedAndPaidOnce) {
    ASSERT_TRUE(WalkTo(40));
    server.journal.Clear();
    server.mischief.Plan("_cave_get_rewards", Practice::Trick::Refuse("__not_saved"));
    LoseAll();
    ASSERT_TRUE(hud->end);
    // Plays the part of the screen, which calls this when its end has been shown. The run is saved
    // here, and the rewards are asked for.
    hud->end();
    Settle();
    EXPECT_EQ(server.journal.Answered("_cave_save_data").size(), 1u);
    ASSERT_TRUE(panels.IsOpen(UI_PANEL::POPUP_PANEL));
    panels.Last<Core::MessageOpening>().action();
    EXPECT_EQ(panels.calls.back(), "LoadStageScene");

    // The next visit begins with the end.
    TakeUp();
    run->Next(FRAME);
    ASSERT_TRUE(hud->end);
    hud->end();
    run->Next(FRAME);
    Settle();
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::CAVE_RESULT_PANEL));
    // The journal was emptied before the loss, so these are the refused request and the one that
    // paid.
    EXPECT_EQ(server.journal.Answered("_cave_get_rewards").size(), 2u);
}

TEST_F(CaveWalk, WhoIsRefusedTheRewardsRunsOn) {
    ASSERT_TRUE(WalkTo(12));
    server.mischief.Plan("_cave_get_rewards", Practice::Trick::Refuse("__not_saved"));
    run->SetGamePause();
    run->TakeRewards();
    Settle();
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::POPUP_PANEL));
    // A run still held by the pause would never get there, and WalkTo would give up with false.
    EXPECT_TRUE(WalkTo(25));
    EXPECT_FALSE(run->IsCaveEnded());
}

TEST_F(CaveRunTest, PausesHoldTheSpeedAndNothingGivesBackALostRun) {
    const auto run = Enter(NewRecord());
    run->SetTimeScale(3);
    for (int i = 0; i < 50; ++i) {
        run->SetGamePause();
        // Odd rounds pause twice and each round resumes twice. Pauses are not counted: one resume
        // ends them, and a second changes nothing. A pause that stored the speed again would store
        // 0 and lose the 3.
        if (i % 2) run->SetGamePause();
        EXPECT_EQ(run->TimeScale(), 0);
        run->SetGameResume();
        run->SetGameResume();
    }
    EXPECT_EQ(run->TimeScale(), 3);
    for (const auto& unit : Game::UnitList(run->UnitsOf(UNIT_GROUP::PLAYER))) unit->ForceDie(false);
    run->Next(FRAME);
    // The loss holds the run by itself, so a resume from outside must not set it going.
    run->SetGameResume();
    EXPECT_TRUE(run->IsPause());
}

TEST_F(CaveRunTest, ASpeedPackageSwitchedOnDuringAPauseRunsAfterIt) {
    TestTables::UseWorld();
    const auto run = Enter(NewRecord());
    const auto package = Make<Net::IAP>(Data::GOLD_FEVER);
    package->_s = 3;
    package->_d = Global::Utils().ToLocalTime().AddHours(24);
    user.IAPHistory().Add(Data::GOLD_FEVER, package);
    run->SetGamePause();
    // The package takes effect while the scale is 0. The resume must bring its speed and not the
    // one from before the pause.
    run->SetIgnoreTimeBuff(false);
    run->SetGameResume();
    EXPECT_EQ(run->TimeScale(), Table::Const("Game_Speed_2"));
}

TEST_F(CaveRunTest, ACoinTooManyPushesOutTheOldest) {
    TestTables::UseWorld();
    const auto run = Enter(NewRecord());
    const Ref<Unit::GameUnit> first = run->GetUnit(PARTY[0]), second = run->GetUnit(PARTY[1]);
    const auto coin = [](int idx) { return Table::Reader().CaveBuffInfo[idx]; };
    run->OnLuckyCoinClicked(coin(1021), PARTY[0]);
    EXPECT_EQ(first->Buffs().Count(), 1);
    EXPECT_EQ(second->Buffs().Count(), 0);
    // The first coin went to one hero, and -1 gives the others to the whole party. The first hero
    // is then full, with the 1021 as the oldest.
    for (int i = 1; i < run->MostCoinBuffs(); ++i) run->OnLuckyCoinClicked(coin(1011), -1);
    EXPECT_EQ(first->Buffs().Count(), run->MostCoinBuffs()) << "equal coins add up";
    run->OnLuckyCoinClicked(coin(1013), -1);

    EXPECT_EQ(std::ssize(run->BuffDataList()), run->MostCoinBuffs());
    EXPECT_EQ(first->Buffs().Count(), run->MostCoinBuffs()) << "one went, one came";
    // Five is the most: 1021 and four of 1011 were there, the 1013 came, and the 1021 had to go.
    EXPECT_EQ(*run->CData()->pcList[0]->luckyCoinBuffs, (std::vector{1011, 1011, 1011, 1011, 1013}));
    // Now a 1011 is the oldest. If all equal ones went with it, two buffs would be left instead of
    // five.
    run->OnLuckyCoinClicked(coin(1013), -1);
    EXPECT_EQ(first->Buffs().Count(), run->MostCoinBuffs()) << "of equal ones only the oldest went";

    // The next visit finds them as they were.
    const auto again = Enter(run->CData());
    EXPECT_EQ(std::ssize(again->BuffDataList()), run->MostCoinBuffs());
    EXPECT_EQ(again->GetUnit(PARTY[1])->Buffs().Count(), second->Buffs().Count());
}

// As when the phone was locked for a moment, in a dash at the highest speed.
TEST_F(CaveRunTest, ALongFrameLeapsOverNoBox) {
    TestTables::UseWorld(
        {{"CaveEvent", R"([{"Idx": 1, "EventType": 1, "Value": 101, "EffectSkin": "cave_ember"}])"},
         {"CaveTrack", R"([{"Idx": 1, "GroupID": 1, "Rate": 10000, "EventList": [1, 1, 1, 1, 1, 1, 1, 1, 1, 1]}])"}});
    user.ShopBuff().Set(Enum::SHOP_BUFF::TIME_SCALE_UP, 3);
    const auto record = NewRecord();
    record->dashGauge = 1;
    const auto run = Enter(record);
    run->TryStartDash();
    // One frame of a whole second, at triple game speed and in a dash, passes several slots at
    // once.
    run->Next(1);
    EXPECT_GT(run->TotalDistanceTraveled(), 30);
    // Each ten metres hold one box, so 34 metres must have given 3.
    EXPECT_EQ(hud->boxes, FloorToInt(run->TotalDistanceTraveled() / 10));
}

TEST_F(CaveRunTest, ADashRunsFightsDownButStopsForABoss) {
    const auto record = NewRecord();
    record->dashGauge = 1;
    const auto run = Enter(record);
    const auto& events = Table::Reader().CaveEvent;
    // Read before the dash, which triples it.
    const float pace = run->MOVETOPOSSPD();
    run->TryStartDash();
    EXPECT_EQ(run->MOVETOPOSSPD(), 3 * pace);

    run->SetCaveEvent(events[FIGHT], false, false);
    EXPECT_TRUE(run->IsTraveling());
    EXPECT_GT(run->GetEnemyCount(), 0);
    // A single frame decides the fight, while the party neither stops nor leaves its dash.
    run->Next(FRAME);
    EXPECT_TRUE(run->CData()->isEnd) << "won in passing";
    EXPECT_TRUE(run->IsDashing());

    run->SetCaveEvent(events[BOSS], false, false);
    EXPECT_FALSE(run->IsDashing());
    EXPECT_FALSE(run->IsTraveling());
    EXPECT_FALSE(run->CanStartDash());
    // Time alone does not free the way: it takes the fall of the boss and a further frame, which
    // also brings its one box.
    run->Next(FRAME);
    EXPECT_FALSE(run->IsTraveling());
    const int boxes = run->CData()->GetRewardCount();
    run->KillAll();
    run->Next(FRAME);
    EXPECT_TRUE(run->IsTraveling());
    EXPECT_EQ(run->CData()->GetRewardCount(), boxes + 1);
    EXPECT_EQ(hud->boxes, boxes + 1);
}

TEST_F(CaveRunTest, ASkillForFlyersIsPassedOverWhereOnlyWalkersBite) {
    const auto run = Enter(NewRecord());
    const Ref<Unit::GameUnit> hero = run->GetUnit(PARTY[0]);
    run->SetCaveEvent(Table::Reader().CaveEvent[FIGHT], false, false);
    // Three seconds bring the enemies onto the field; without them no skill would find a target
    // and the test would prove nothing.
    for (int frame = 0; frame < 90; ++frame) run->Next(FRAME);
    ASSERT_GT(run->GetEnemyCount(), 0);

    const auto skills = Table::Reader().Active.Values();
    const auto skill = hero->NowSkill();
    // The rows are held in a variable because the iterator points into them. The table must have
    // such a row, as the result is used unchecked.
    skill->Desc = *std::ranges::find_if(skills, [](auto row) { return row.AirGround() == 2; });
    skill->ApplySkill()->AirGround = {Enum::UNIT_TYPE_AIRGROUND::AIR};
    hero->FindTarget(false);
    EXPECT_NE(hero->NowSkill(), skill);
}

TEST_F(CaveRunTest, ADashOutrunsTheMistUntilItsGaugeIsEmpty) {
    TestTables::UseWorld({{"CaveTrack", R"([{"Idx": 1, "GroupID": 1, "Rate": 10000,
                                            "EventList": [101, 101, 101, 101, 101, 101, 101, 101, 101, 101]}])"}});
    const auto record = NewRecord();
    record->dashGauge = 1;
    const auto run = Enter(record);
    const auto step = [&](int decisecs) {
        while (decisecs-- > 0) run->Next(0.1f);
    };
    const auto isHurt = [&] { return run->GetUnit(PARTY[0])->NowHP() < run->GetUnit(PARTY[0])->MaxHP(); };
    run->TryStartDash();
    step(1);
    // A tenth of a second costs 0.025, so a full gauge lasts four seconds. After 37 steps 1 -
    // 0.925 = 0.075 is left.
    EXPECT_FLOAT_EQ(run->DashGauge(), 0.975f);
    step(36);
    EXPECT_NEAR(run->DashGauge(), 0.075f, 1e-4);
    EXPECT_FALSE(isHurt());

    run->SetCaveEvent(Table::Reader().CaveEvent[FIGHT], false, false);
    step(1);
    EXPECT_TRUE(run->IsDashing());
    EXPECT_GT(run->GetEnemyCount(), 0) << "they are still ahead";
    // The last 0.05 is gone after two of these steps. By the end of the third the enemies have
    // been reached and beaten.
    step(3);
    EXPECT_FALSE(run->IsDashing());
    EXPECT_EQ(run->GetEnemyCount(), 0);
    const float left = run->DashGauge();
    step(10);
    // Without a dash a second gives back 0.05, and the mist begins to hurt.
    EXPECT_NEAR(run->DashGauge(), left + 0.05f, 1e-4);
    EXPECT_TRUE(isHurt());
}

// The party has passed the place already, and would reach what is laid on its way only at the next one.
TEST_F(CaveRunTest, WhateverIsDrawnBehindAForkHappensAtOnce) {
    constexpr int ANYTHING = 915;
    const auto run = Enter(NewRecord());
    // Clears what the entry itself has laid out, so the list shows just what the draws below add.
    run->TakeAll();
    std::set<Event> met;
    for (int fork = 0; fork < 40; ++fork) {
        run->SetCaveEvent(Table::Reader().CaveEvent[ANYTHING], true, false);
        met.insert(run->CaveEventType());
        EXPECT_TRUE(run->caveItemList.empty()) << run->currentEvent.Idx();
        // Taking the offer also removes it, so the next round cannot mistake it for its own.
        EXPECT_EQ(static_cast<bool>(TakeOffer().coins), run->CaveEventType() == Event::LUCKY_COIN);
        run->KillAll();
        run->Next(0);
        run->ClearWithoutPC(true);
    }
    // Were neither kind ever drawn, the checks in the loop would have passed without testing them.
    EXPECT_TRUE(met.contains(Event::LUCKY_COIN) && met.contains(Event::BOX)) << met.size();
}

TEST_F(CaveRunTest, ARevivalBringsBackWhoFell) {
    const auto record = NewRecord();
    // Two ways to fall: this one enters without health and gets no unit at all, the other dies
    // during the run. Both must come back.
    record->pcList[1]->hp = 0;
    const auto run = Enter(record);
    EXPECT_FALSE(run->GetUnit(PARTY[1]));
    run->GetUnit(PARTY[2])->ForceDie(false);
    run->SetCaveEvent(Table::Reader().CaveEvent[REVIVAL], true, false);
    EXPECT_EQ(hud->revived, (std::vector{PARTY[1], PARTY[2]}));
    for (const int idx : PARTY) EXPECT_GT(run->GetUnit(idx)->PercentHP(), 0) << idx;
    run->Walk(5);
    // Who is revived also counts distance again.
    EXPECT_GT(run->GetDistanceMap().GetOr(PARTY[1]), 0);
}

TEST_F(CaveRunTest, ACoinForMoreHealthHealsNobodyWhoIsTakenUpAgain) {
    constexpr int HALF_MORE_HEALTH = 1023;
    TestTables::UseWorld();
    const auto record = NewRecord();
    record->pcList[1]->hp = 0.4f;
    record->pcList[1]->luckyCoinBuffs = {HALF_MORE_HEALTH};
    // Health that came filled with the coin would give (0.4 + 0.5) / 1.5 = 0.6. The saved share of
    // 0.4 has to hold for the raised maximum.
    EXPECT_NEAR(Enter(record)->GetUnit(PARTY[1])->PercentHP(), 0.4, 0.02);
}

TEST_F(CaveRunTest, BehindTheLastCaveTheRunIsOver) {
    const auto record = NewRecord();
    // One metre past the last cave that the table knows.
    record->distance = 100.0f * Table::Reader().Cave.Count() + 1;
    record->eventId = EMBER;
    record->trackId = 1;
    EXPECT_TRUE(Enter(record)->IsCaveEnded());
    EXPECT_TRUE(hud->end);

    // No screen is left to call the end, so the run must ask for its rewards by itself, and just
    // once.
    panels.screens.erase(UI_PANEL::CAVE_MAIN_PANEL);
    server.journal.Clear();
    EXPECT_TRUE(Enter(record)->IsCaveEnded());
    Settle();
    EXPECT_EQ(server.journal.Arrived("_cave_get_rewards").size(), 1u) << "without a screen to play the end";
}

}  // namespace
