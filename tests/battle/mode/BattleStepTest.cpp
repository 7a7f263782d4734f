/*
 * Plays whole stages step by step and checks how a fight is decided, what is told about it and
 * what is left on the field afterwards. A test usually calls Begin, lets the loop run and then
 * reads the field's results and stage number: a won stage leads from 5 to 6, a lost one back to 4.
 * Other tests call the field's step directly or make a unit throw, to see that an error neither
 * decides the fight nor stops the others. The last fixture rebuilds the engine for each fight and
 * compares the logs, to show that a seed fixes the battle.
 */
#include "battle/kinds/Pet.h"
#include "battle/kinds/Summon.h"
#include "core/scene/Resource.h"
#include "core/time/CUtils.h"
#include "engine/base/Dice.h"
#include "engine/base/Time.h"
#include "engine/draw/Display.h"
#include "model/units/Pet.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CDialogue.h"
#include "tests/battle/mode/ModeTest.h"

namespace {
using namespace App;
using Enum::GAME_MODE;
using Enum::SHOP_BUFF;
using Results = std::vector<bool>;
using Texts = std::vector<std::string>;

// A monster that fails where it is told to.
struct Faulty : Unit::NPC {
    // Throws before the base class runs, so a failing unit does nothing in that step.
    void CheckTimer(float tick) override {
        if (failsInStep) throw GameError("step");
        NPC::CheckTimer(tick);
    }
    // The base class frees the unit first and the error comes after, so what is tested is the
    // caller's handling and not a half-freed unit.
    void Free() override {
        NPC::Free();
        if (failsInFree) throw GameError("free");
    }
    using GameUnit::unit;

    bool failsInStep = false, failsInFree = false;
};

class BattleStepTest : public ModeTest {
protected:
    // Does by hand what is needed to bring a unit in: take it from its own pool, give it data,
    // spawn it and enter it in the list. The pool is not the one for ordinary monsters, so
    // Global::Pool::NPC does not count it.
    Ref<Faulty> AddFaulty() {
        const Ref<Faulty> unit = faulty.GetObject();
        unit->Init(Make<App::Data::NPC>(WALKER, 1, UNIT_GROUP::ENEMY), field);
        unit->Spawn(1, 0, 1);
        field->ctrlList.AddUnit(unit);
        return unit;
    }
    // A result is entered when the fight is decided, which can be well before the stage number
    // changes.
    bool RunUntilDecided() {
        return RunUntil([&] { return !field->results.empty(); });
    }

    Core::Pool<Faulty>& faulty = Service<Core::Pool<Faulty>>();
};

// The handlers write into one list, so the order between the three events is checked and not just
// that each came. The next stage may load only after the end of the last was told.
TEST_F(BattleStepTest, AWonStageIsToldInOrderAndTheNextOneComes) {
    Texts told;
    field->LoadEvent.Add([&](int no) { told.push_back(Text::Format("load {0}", no)); });
    field->ClearEvent.Add([&](int no) { told.push_back(Text::Format("clear {0}", no)); });
    field->EndEvent.Add(
        [&](int no, bool won, const Arg&) { told.push_back(Text::Format("end {0} {1}", no, int{won})); });
    Begin({1001}, {{WALKER}, {THROWER, 1, 2}});

    ASSERT_TRUE(RunUntilDecided());
    EXPECT_EQ(field->GoalX(), field->CameraTarget() + 10);
    EXPECT_TRUE(RunUntil([&] { return field->StageNo() == 6; }));
    EXPECT_EQ(told, (Texts{"load 5", "clear 5", "end 5 1", "load 6"}));
    EXPECT_EQ(field->results, Results{true});
}

// The loss is entered at once, but the stage keeps its BATTLE state for about a second: still so
// after 0.9, and back at stage 4 after 1.1.
TEST_F(BattleStepTest, ALostStageFailsASecondLater) {
    int dead = 0;
    field->PcDeadEvent.Add([&](int idx) { dead = idx; });
    Begin({1001}, {{BIG_WALKER, 200}}, 1);
    ASSERT_TRUE(RunUntilDecided());
    EXPECT_EQ(field->results, Results{false});
    EXPECT_EQ(dead, 1001);

    Loop::Run(0.9);
    EXPECT_EQ(field->State(), STAGE_STATE::BATTLE);
    Loop::Run(0.2);
    EXPECT_EQ(field->StageNo(), 4);
}

TEST_F(BattleStepTest, AStageThatTheLastHeroWinsWithHisLastBlowIsWon) {
    Begin({1001}, {{WALKER}});
    Enemy()->ForceDie(false);
    // The hero falls 0.3 seconds after the last enemy, while the win is still being settled. The
    // earlier fall decides, so one win is entered and no loss.
    Loop::Run(0.3);
    Hero()->ForceDie(false);
    ASSERT_TRUE(RunUntilDecided());
    EXPECT_EQ(field->results, Results{true});
    EXPECT_TRUE(RunUntil([&] { return field->StageNo() == 6; }, 10));
}

// A monster that stamps cannot reach who flies, and two who do each other no harm would fight for ever.
TEST_F(BattleStepTest, AFightThatGoesNowhereIsLost) {
    constexpr int STAMPER = 2111;
    // Each hero comes with the time after which his endless fight is given up. For 1014 the fight
    // runs 1 + 56 = 57 seconds and must still be on, then be lost soon after; for 1001 it runs 297
    // of 300.
    for (const auto& [hero, seconds] : {std::pair(1014, 60), std::pair(1001, 300)}) {
        Begin({hero}, {{STAMPER}});
        Loop::Run(1);
        for (const auto& unit : {Hero(), Enemy()}) {
            // With so much health neither side can fall, so only the clock can end the fight.
            // ApplyGameStats must follow, to carry the changed row into the unit.
            unit->Data()->Desc->HP = 1e12f;
            unit->ApplyGameStats();
        }
        BattleLog::Start();
        Loop::Run(seconds - 4);
        EXPECT_EQ(field->StageNo(), 5) << hero;
        EXPECT_GT(BattleLog::Count("hit", {Text::Format("P{0}", hero)}), 15);
        EXPECT_TRUE(RunUntil([&] { return field->StageNo() == 4; }, 66)) << hero;
    }

    // A monster falls every forty seconds.
    Begin({1014}, {{STAMPER}, {STAMPER}, {STAMPER}, {STAMPER}, {STAMPER}, {STAMPER}, {STAMPER}, {STAMPER}});
    for (const auto& monster : field->UnitsOf(UNIT_GROUP::ENEMY)) {
        monster->Data()->Desc->HP = 1e12f;
        monster->ApplyGameStats();
    }
    // Seven of the eight fall, 40 seconds apart, which makes 280 seconds. That is far beyond the
    // limit of 60, so each fall starts that one anew.
    for (int fallen = 0; fallen < 7; ++fallen) {
        Loop::Run(40);
        Enemy()->ForceDie(false);
    }
    EXPECT_EQ(field->StageNo(), 5);
    // The loss comes by 305 seconds, only 25 after the last fall, when the limit of 60 still has
    // time left. So the limit of 300 runs on through the falls.
    EXPECT_TRUE(RunUntil([&] { return field->StageNo() == 4; }, 25));
}

TEST_F(BattleStepTest, InTheStoryMonstersOutstayTheLastHerosFall) {
    field = Open<OpenField>(App::Enum::GAME_MODE::SCENARIO);
    Begin({1001}, {{WALKER}, {THROWER, 1, 2}});
    Hero()->ForceDie(false);
    ASSERT_TRUE(RunUntil([&] { return field->IsEnd(); }, 5));
    EXPECT_EQ(field->results, std::vector{false});
}

TEST_F(BattleStepTest, TheLeaderPetStaysUntilAnotherLeads) {
    HireHelper();
    auto& pets = Global::Data::User().data->pets;
    for (const int id : {1, 2}) {
        const auto record = Make<App::Net::Pet>();
        record->petId = id;
        record->idx = 8000 + id;
        record->level.SetValue(1);
        record->grade.SetValue(0);
        record->SetTag(Make<App::Data::Pet>(record));
        pets.Add(id, record);
    }
    // Marks one pet as leader, or none for 0, and lets the field set up its helpers again. The
    // Lease that comes back turns false once its unit has left, which is how the test sees a pet
    // go.
    const auto petUnder = [&](int leader) -> Lease<GameUnit> {
        for (const auto& [id, record] : pets) record->leader = id == leader;
        field->InitHelper();
        return field->Pet();
    };
    EXPECT_FALSE(petUnder(0));
    const Lease<GameUnit> first = petUnder(1);
    EXPECT_EQ(first->Data()->Idx(), 8001);
    // Asking again for the same leader, or for none, must keep the very same unit; only another
    // leader replaces it.
    EXPECT_EQ(petUnder(1), first);
    EXPECT_EQ(petUnder(0), first);
    EXPECT_TRUE(first);
    EXPECT_EQ(petUnder(2)->Data()->Idx(), 8002);
    EXPECT_FALSE(first);
    EXPECT_EQ(field->Ctrls().All().size(), 2u);
    // Each record carries a tag that was made from that same record, so the tie between the two is
    // undone at the end.
    for (const auto& [id, record] : pets) record->SetTag(nullptr);
}

TEST_F(BattleStepTest, SoulsOnTheirWayGoBackToTheirPoolWhenTheBattleEnds) {
    Begin({1008}, {{WALKER}});
    for (const float x : {3, 4}) field->InitSoulAnimation({x, 0, 0});
    const auto& orbs = *Global::Manager::Resource().FindItem("Effects/PC/PC08/eff_GetSoul");
    EXPECT_EQ(orbs.InUseCount(), 2);

    field->ClearWithoutPC(false);
    Loop::Step();
    ASSERT_TRUE(field->IsEnd());
    // Both orbs lie in the pool as soon as the battle is cleared. The count must still be 2 after
    // the time of arrival, or an orb would have been given back twice.
    EXPECT_EQ(orbs.Count(), 2);
    Loop::Run(2);  // when they would have arrived
    EXPECT_EQ(orbs.Count(), 2);
}

TEST_F(BattleStepTest, WhoCountsForASide) {
    const auto standBy = [](const Ref<GameUnit>& unit) { unit->Data()->IsStandBy = true; };
    const struct {
        const char* name;
        std::function<void()> arrange;
        Results expected;
    } cases[] = {
        {"both stand", [] {}, {}},
        {"both gone at once", [&] { field->RemoveAll(); }, {false}},
        {"only a stand-by character", [&] { standBy(Hero()); }, {false}},
        {"only a summon of the enemy", [&] { field->AddSummon(*Enemy(), SUMMON, 0, -1), standBy(Enemy()); }, {true}},
    };
    for (const auto& test : cases) {
        // Each case gets a new field, and the lambdas reach it through the fixture, so they act on
        // the new one.
        field = Open<OpenField>();
        Begin({1001}, {{WALKER}});
        test.arrange();
        // The second call must add nothing: a stage that is decided may not be decided again.
        field->Works();
        field->Works();
        EXPECT_EQ(field->results, test.expected) << test.name;
    }
}

TEST_F(BattleStepTest, ABonusBoxBringsADanceBeforeTheEnd) {
    HireHelper();
    Begin({1001}, {{WALKER}});
    Global::Data::User().ShopBuff().Set(SHOP_BUFF::DANCE_RATE_UP, 1);
    UseAccount(R"("stage": 500, "danceReward": {}, )");
    field->Load(500);
    // Asked for only after the buff, the account and the stage are in place; the assertion below
    // makes sure that the stage really became a bonus stage.
    field->Helper()->CheckGainBonus();
    ASSERT_TRUE(field->IsBonusStage());

    ASSERT_TRUE(RunUntil([&] { return field->State() == STAGE_STATE::DANCE; }));
    // The dance comes before the decision, so the stage has not ended yet, and the win is entered
    // only later.
    EXPECT_FALSE(field->IsEnd());
    ASSERT_TRUE(RunUntilDecided());
    EXPECT_EQ(field->results, Results{true});
}

TEST_F(BattleStepTest, AUnitThatFailsInItsStepStopsNobody) {
    const Ref<Faulty> first = AddFaulty();
    first->failsInStep = true;
    Begin({1001}, {{WALKER}});
    const float start = Hero()->Position().x;
    Loop::Run(1);
    EXPECT_GT(Hero()->Position().x, start + 1);
    // One second has 60 steps, and the unit fails once in each. It is neither dropped after its
    // first error nor called twice, and the hero walks on meanwhile.
    EXPECT_EQ(TakeErrors().size(), 60u);

    first->failsInFree = true;
    // An error while one unit is freed must not keep the list from being emptied or the other
    // monster from going back to its pool.
    field->RemoveAll();
    EXPECT_TRUE(field->Ctrls().All().empty());
    EXPECT_EQ(Global::Pool::NPC().InUseCount(), 0u);
    EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(BattleStepTest, ADeathThatFailsIsStillCountedOnce) {
    int deaths = 0;
    // Throws at each death after counting it. A death that was tried again after the error would
    // raise the count above the two monsters.
    field->onUnitDead = [&](GameUnit&) { throw GameError(std::to_string(++deaths)); };
    Begin({1001}, {{WALKER}, {WALKER}});
    ASSERT_TRUE(RunUntilDecided());
    EXPECT_EQ(deaths, 2);
    EXPECT_EQ(TakeErrors().size(), 2u);
    EXPECT_EQ(Global::Pool::NPC().FreeCount(), 2u);
}

TEST_F(BattleStepTest, AnErrorWhileCountingWinsNothing) {
    const Ref<Faulty> monster = AddFaulty();
    field->AddCharacter(Field::NewCharacter(1001));
    // Without its data the monster makes the count of the sides throw. The step must then log one
    // error and enter neither a win nor a loss.
    const auto data = std::exchange(monster->unit, nullptr);
    field->Works();
    EXPECT_EQ(field->results, Results{});
    EXPECT_EQ(TakeErrors().size(), 1u);

    // The data goes back before the field is emptied, so the monster leaves with it in place.
    monster->unit = data;
    field->RemoveAll();
    TakeErrors();
}

// Clearing with false takes the enemy's summon and keeps the party's, even while they wait to
// join; clearing with true takes that one as well. In between, the summon outlives its own master.
TEST_F(BattleStepTest, WhatStaysForTheNextStage) {
    Begin({1001, 1002}, {{WALKER}});
    const Lease<GameUnit> own = field->AddSummon(*Hero(), SUMMON, 0, -1),
                          hostile = field->AddSummon(*Enemy(), SUMMON, 0, -1);
    field->ClearWithoutPC(false);  // they still wait to join
    Loop::Step();
    EXPECT_FALSE(hostile);
    EXPECT_EQ(field->GetNumUnit(SUMMON, true, UNIT_GROUP::NONE), 1);
    EXPECT_EQ(field->GetUnitCount(UNIT_GROUP::ENEMY, false), 0);

    // Only 1002 is among the user's characters now, so the check sends 1001 away.
    Global::Data::User().PC().Add(1002, field->party[1]);
    field->CheckEnablePC();
    EXPECT_FALSE(field->GetUnit(1001));
    EXPECT_TRUE(own);
    field->ClearWithoutPC(true);
    EXPECT_FALSE(own);
    EXPECT_EQ(field->Ctrls().All().size(), 1u);
}

TEST_F(BattleStepTest, TheListsRefuseWhatWouldBreakThem) {
    // Asked with true while no enemy was ever added, the count throws. Asked with false after the
    // last enemy has gone, it gives 0.
    EXPECT_EQ(ErrorOf([&] { field->GetUnitCount(UNIT_GROUP::ENEMY, true); }), "__not_existed_map. grp:ENEMY");
    const Ref<GameUnit> unit = field->AddMonster({WALKER});
    const std::string uuid = std::to_string(unit->Data()->UUID);
    EXPECT_EQ(ErrorOf([&] { field->ctrlList.AddUnit(unit); }), "__already_existed_unit. uuid:" + uuid);
    field->ctrlList.DelUnit(unit);
    EXPECT_EQ(ErrorOf([&] { field->ctrlList.DelUnit(unit); }), "__not_existed_unit. uuid:" + uuid);
    EXPECT_EQ(field->GetUnitCount(UNIT_GROUP::ENEMY, false), 0);
    // Entered again, so the field ends the test with a list that knows its unit.
    field->ctrlList.AddUnit(unit);
}

TEST_F(BattleStepTest, APauseStopsUnitsButNotTheModesTimers) {
    Begin({1001}, {{WALKER}});
    Loop::Run(0.3);
    field->Pause();
    const float x = Hero()->Position().x;
    Loop::Run(10);
    EXPECT_EQ(Hero()->Position().x, x);
    EXPECT_EQ(Enemy()->TimeScale(), 0);

    // A lost end leaves the state at BATTLE for now, while a won one goes to WAIT at once. The
    // pause is still on, yet END comes within 0.6 seconds.
    field->StageEnd(false);
    EXPECT_EQ(field->State(), STAGE_STATE::BATTLE);
    field->StageEnd(true);
    EXPECT_EQ(field->State(), STAGE_STATE::WAIT);
    Loop::Run(0.6);
    EXPECT_EQ(field->State(), STAGE_STATE::END);
}

TEST_F(BattleStepTest, ItStandsUntilAllWhoHoldItHaveLetGo) {
    using Core::Pauser;
    Begin({1001}, {{WALKER}});
    field->Pause(Pauser::SCREENS);
    field->Pause(Pauser::RETURN);
    field->Freeze();
    // Each holder lets go only of its own hold. With SCREENS and the freeze gone, RETURN alone
    // still keeps the units at a speed of 0.
    field->Resume(Pauser::SCREENS);
    field->Thaw();
    EXPECT_TRUE(field->IsPause());
    EXPECT_EQ(Hero()->TimeScale(), 0);
    field->Resume(Pauser::RETURN);
    EXPECT_FALSE(field->IsPause());
    EXPECT_EQ(Hero()->TimeScale(), 1);
}

TEST_F(BattleStepTest, AFrozenFightHoldsItsTimersTooAndKeepsItsSpeed) {
    Begin({1001}, {{WALKER}});
    field->StageEnd(true);  // over in half a second
    field->Freeze();
    field->Freeze();
    Loop::Run(2);
    EXPECT_EQ(field->State(), STAGE_STATE::WAIT);
    // A speed set during the freeze is kept but not shown: the field reads 0 until it thaws and 2
    // afterwards.
    field->SetTimeScale(2);  // bought meanwhile
    EXPECT_EQ(field->TimeScale(), 0);
    field->Thaw();
    field->Thaw();
    EXPECT_EQ(field->TimeScale(), 2);
    EXPECT_EQ(Hero()->TimeScale(), 2);
    // At double speed 0.3 seconds count as 0.6, which is past the half second that the stage end
    // waits. The two seconds spent frozen did not count.
    Loop::Run(0.3);
    EXPECT_NE(field->State(), STAGE_STATE::WAIT);
}

TEST_F(BattleStepTest, DoubledSpeedHalvesTheFight) {
    double seconds[2];
    for (const int speed : {1, 2}) {
        Global::Data::User().ShopBuff().Set(SHOP_BUFF::TIME_SCALE_UP, speed);
        field = Open<OpenField>();
        Begin({1001}, {{WALKER}});
        const double start = Time::Game();
        Loop::Run(0.25);
        // Holds for both speeds: 60 less the quarter of a second that passed. So the stage's clock
        // is not sped up with the units.
        EXPECT_NEAR(field->gameTTL, 59.75f, 0.05f);
        ASSERT_TRUE(RunUntilDecided());
        seconds[speed - 1] = Time::Game() - start;
    }
    EXPECT_NEAR(seconds[0] / seconds[1], 2, 0.25);
}

TEST_F(BattleStepTest, WhatSetsTheSpeed) {
    const auto& packages = Table::GenData().PeriodIap;
    // Takes some package from the table that is not 562, since that one gives no speed and has a
    // case of its own.
    const int package = std::ranges::find_if(packages, [](const auto& entry) { return entry.first != 562; })->first;
    const struct {
        double buff;
        int product, state, days;
        bool ignored;
        float expected;
    } cases[] = {
        {1.5, package, 3, 1, false, 1.5f}, {1.5, package, 3, 1, true, 1}, {0, package, 3, 1, false, 2},
        {0, package, 3, -1, false, 1},     {0, package, 2, 1, false, 2},  // its renewal is paid and still on its way
        {0, 562, 3, 1, false, 1},          {0, 1, 3, 1, false, 1},
    };
    for (const auto& test : cases) {
        // Starts each case from a new account, so that no purchase is left from the case before.
        UseAccount("");
        const auto bought = Make<Net::IAP>(test.product);
        bought->_s = test.state;
        bought->_d = Global::Utils().ToLocalTime().AddHours(24 * test.days);
        Global::Data::User().IAPHistory().Add(test.product, bought);
        Global::Data::User().ShopBuff().Set(SHOP_BUFF::TIME_SCALE_UP, test.buff);
        field->SetIgnoreTimeBuff(test.ignored);
        EXPECT_EQ(field->TimeScale(), test.expected) << "case " << &test - cases;
    }
}

TEST_F(BattleStepTest, ADialogueSpeaksOnTimeAndHoldsTheStageEnd) {
    TestTables::UseWorld({{"Dialogue", R"([
        {"Idx": 1, "DialogueID": 1, "MonsterID": 2011, "MonsterNumber": 2, "Dialogue": "Grr"},
        {"Idx": 2, "DialogueID": 1, "Time": 1, "CharacterID": 1001, "Dialogue": "Hello"},
        {"Idx": 3, "DialogueID": 1, "Time": 2, "CharacterID": 1001, "Dialogue": "Bye"}])"}});
    field = Open<OpenField>(GAME_MODE::SCENARIO);
    Begin({1001}, {{WALKER, 60}, {WALKER, 60}});
    // The dialogue is attached by hand after the stage has begun. The list must be set first,
    // because BeginDialogue works on it.
    field->pDialogueList = &Table::GenData().Dialogue[1];
    field->pDialogue = field->BeginDialogue();

    Loop::Run(0.9);
    EXPECT_FALSE(Enemy(0)->Dialogue());
    // MonsterNumber counts from 1, so number 2 is Enemy(1), and a row without a time speaks from
    // the start.
    EXPECT_TRUE(Enemy(1)->Dialogue());
    EXPECT_FALSE(Hero()->Dialogue());
    Loop::Run(0.2);
    EXPECT_TRUE(Hero()->Dialogue());
    // At 1.1 seconds the line due at 2 is still to come, so the win is not taken. The same call at
    // 2.1 seconds is.
    field->StageEnd(true);
    EXPECT_EQ(field->State(), STAGE_STATE::BATTLE);
    Loop::Run(1);
    field->StageEnd(true);
    EXPECT_EQ(field->State(), STAGE_STATE::WAIT);
}

TEST_F(BattleStepTest, AThousandStagesNeedNoMoreObjectsThanAFew) {
    BattleLog::Stop();
    Global::Data::User().ShopBuff().Set(SHOP_BUFF::TIME_SCALE_UP, 3);
    Begin({1001, 1003, 1005}, {{WALKER}, {THROWER, 1, 2}, {FLYER, 1, 3}});
    const auto nodesAt = [&](int stage) {
        EXPECT_TRUE(RunUntil([&] { return field->StageNo() == stage; }, 10.0 * stage));
        size_t nodes = 0;
        for (const Ref<Node>& root : Node::Roots()) nodes += 1 + root->Descendants().size();
        return nodes;
    };
    // The first fifty stages fill the pools. After 950 more the scene may hold at most a tenth
    // more nodes, and the pool just the three monsters that one stage needs.
    const size_t warm = nodesAt(55);
    EXPECT_LE(nodesAt(1005), warm + warm / 10);
    EXPECT_EQ(Global::Pool::NPC().InUseCount() + Global::Pool::NPC().FreeCount(), 3u);
}

class SameSeedTest : public FieldTest {
protected:
    Texts Fight(uint64_t seed, bool inWindow = false) {
        // The order matters: the scene is let go before its engine, and the dice are seeded after
        // the engine is new and before the field opens, so that each fight starts from the same
        // state.
        scene = nullptr;
        engine.reset();
        engine.emplace();
        ListenToLog();
        TestTables::UseWorld();
        if (inWindow) OpenWindow();
        Dice::Game().Seed(seed);
        BattleLog::Start();
        const auto field = Open();
        field->party = {Field::NewCharacter(1001, 10, 3), Field::NewCharacter(1003, 10, 3)};
        field->monsters = {{2013, 30}, {2051, 30, 2}, {2041, 30, 3}};
        field->Load();
        // The steps are uneven, 0.1 and then twice 0.06, but come in the same order in each fight,
        // so the logs can be compared line by line.
        for (int frame = 0; frame < 200; ++frame) Loop::Step(frame % 3 == 0 ? 0.1f : 0.06f);
        return BattleLog::Lines();
    }

    // Every frame is drawn, and real time is the machine's.
    static void OpenWindow() {
        // The variable is set only while the window opens, so later code in this process does not
        // find it.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        EXPECT_TRUE(Display::OpenWindow("test"));
        unsetenv("SDL_VIDEODRIVER");
        Time::FollowDevice();
    }
};

TEST_F(SameSeedTest, GivesTheSameBattleHeadlessAndInAWindow) {
    const Texts first = Fight(7);
    // Makes sure that there was a fight to compare, as two empty logs would be equal too. The
    // other seed at the end shows that the dice matter.
    EXPECT_GT(BattleLog::Count("hit", {"P1001"}), 5);
    EXPECT_EQ(Fight(7, true), first);
    EXPECT_NE(Fight(8), first);
}

}  // namespace
