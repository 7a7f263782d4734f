/*
 * Runs units through a battle from spawn to removal: walking, aiming, pausing, rage, flight, death
 * and reuse from the pool. Most tests build a small arena with Stage(), which puts the hero at x =
 * -5 and the monster at x = 5, then change its settings and let the loop run. The test of several
 * stages opens a whole field instead. Pooled units outlive their death, so leases are used to see
 * when one has been given back.
 */
#include "battle/kinds/UnitPools.h"
#include "battle/units/SpeedLevel.h"
#include "core/scene/Scene.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "tests/battle/units/UnitTest.h"

using App::Enum::UNIT_GROUP;
using UnitLife = UnitTest;

TEST_F(UnitLife, TheSidesWalkToEachOtherAndStopInReach) {
    Stage();
    arena->speed = 4;
    ASSERT_TRUE(RunUntil([&] { return hero->State() == State::ATTACK_ING; }, 5));

    const float reach = hero->NowSkill()->Distance + hero->Data()->Desc->Width + monster->Data()->Desc->Width;
    // The walk may end at most 0.2 inside the reach and not outside it, where the skill could not
    // land.
    EXPECT_NEAR(monster->Position().x - hero->Position().x, reach - 0.1f, 0.1f);
    for (const Ref<GameUnit>& unit : {hero, monster})
        EXPECT_GT(unit->Viewer()->GetBelow<Figure>()->GetNode()->LocalScale().x, 0) << "each is drawn facing the other";

    // Moving the monster behind the hero makes the hero turn, which shows as a negative x scale on
    // its figure.
    monster->Spawn({-10, 0, 0});
    ASSERT_TRUE(RunUntil([&] { return hero->Position().x < -2; }, 5));
    EXPECT_LT(hero->Viewer()->GetBelow<Figure>()->GetNode()->LocalScale().x, 0);
}

TEST_F(UnitLife, AUnitWhoseViewIsDestroyedCountsAsDeadAndTheBattleGoesOn) {
    Stage();
    const Lease<GameUnit> lost = AddMonster(3);
    arena->speed = 4;
    Loop::Run(0.3);
    lost->Viewer()->Destroy();
    EXPECT_TRUE(lost->IsDead());
    // The lease turns empty once the unit has been given back, which has to happen although its
    // view is gone.
    EXPECT_TRUE(RunUntil([&] { return !lost; }, 1));
    EXPECT_TRUE(RunUntil([&] { return monster->NowHP() < 1000; }, 5));
}

TEST_F(UnitLife, ReusedMonstersHaveTheHpOfTheirStageAndLeaveNothingBehind) {
    const auto field = Open();
    field->party = {Field::NewCharacter(1001, 300, 3)};
    field->monsters = {{2011, 1, 1}, {2011, 1, 2}};
    field->Load();

    BigInteger before;
    for (int stage = 1; stage <= 3; ++stage) {
        const Ref<GameUnit> first = field->UnitsOf(UNIT_GROUP::ENEMY).front();
        EXPECT_EQ(first->NowHP(), field->MaxHP(*first->Data(), nullptr));
        // The exchange stores the HP of this stage and hands back that of the last one, so each
        // stage must beat the one before.
        EXPECT_GT(first->NowHP(), std::exchange(before, first->NowHP()));
        EXPECT_EQ(std::ranges::count(Node::Roots(), "2011", &Node::Name), 2);
        // A unit on stage must not also lie in the pool's own node.
        EXPECT_FALSE(Global::Manager::Scene().GoPool->FindChild("2011"));
        // Used and free units together stay at two through all stages, so the same two are reused
        // and none is added or lost.
        EXPECT_EQ(Global::Pool::NPC().InUseCount() + Global::Pool::NPC().FreeCount(), 2u);

        // Levels are raised before the next stage begins, so a reused unit that kept its old HP
        // would fail the checks of the next round.
        for (Field::Monster& next : field->monsters) next.level += 5;
        ASSERT_TRUE(RunUntil([&] { return field->StageNo() == stage + 1; }));
    }
}

TEST_F(UnitLife, APauseHoldsWalksAndTimersAndSpeedShortensThem) {
    Stage();
    arena->speed = 1;
    Give(*monster, STUN);
    Loop::Run(1);
    EXPECT_NEAR(hero->Position().x, -4, 0.02);

    arena->Pause();
    Loop::Run(10);
    EXPECT_NEAR(hero->Position().x, -4, 0.02);
    // The stun began at 30 seconds and one second was played. The ten seconds of the pause must
    // not count.
    EXPECT_NEAR(monster->Buffs()[0]->Remain, 29, 0.02);

    arena->Resume();
    arena->SetTimeScale(3);
    Loop::Run(1);
    // One second at three times the speed moves the hero from -4 to -1 and takes 3 off the
    // remaining 29 seconds.
    EXPECT_NEAR(hero->Position().x, -1, 0.05);
    EXPECT_NEAR(monster->Buffs()[0]->Remain, 26, 0.05);
}

TEST_F(UnitLife, APartyThatCannotReachFlyersRunsAwayAfterNineSearches) {
    Stage(1003, 2041);
    // Skill 2 gets level 1 and the others level 0, which leaves the hero a single skill to search
    // with.
    for (const auto& [seqNo, skill] : hero->Data()->Active) skill->SetLevel(seqNo == 2);
    hero->NextSkill();
    hero->SetState(State::IDLE);
    // Nine searches in vain are allowed, one a step, and the tenth step makes the hero flee.
    for (int search = 0; search < 9; ++search) Loop::Step();
    EXPECT_EQ(hero->State(), State::IDLE);
    Loop::Step();
    EXPECT_EQ(hero->State(), State::RUN_AWAY);

    arena->speed = 5;
    ASSERT_TRUE(RunUntil([&] { return arena->flights > 0; }, 3));
    EXPECT_NEAR(hero->Position().x, -15, 0.2);
}

TEST_F(UnitLife, ItAimsAtTheRightmostTaunterAndHealsTheWeakestLivingAlly) {
    Stage(1007);
    const Ref<GameUnit> middle = AddMonster(7), last = AddMonster(9);
    AddMonster(11);
    // The taunts are given in reverse order of place, so neither the first nor the latest one
    // explains the choice. The monster at 11 stands further right but does not taunt.
    Give(*last, TAUNT);
    Give(*middle, TAUNT);
    Teach(*hero, {{1, 0}});
    hero->FindTarget(true);
    EXPECT_EQ(hero->Target(), last);

    const Ref<GameUnit> fallen = arena->AddCharacter(Field::NewCharacter(1001));
    const Ref<GameUnit> hurt = arena->AddCharacter(Field::NewCharacter(1002));
    fallen->ForceDie(false);
    hurt->OnPoisonMistDamaged(0.5f);
    // This ally is hurt more than the expected target, but being on standby rules it out, as death
    // does for the fallen one.
    const Ref<GameUnit> offStage = arena->AddCharacter(Field::NewCharacter(1004));
    offStage->OnPoisonMistDamaged(0.9f);
    offStage->Data()->IsStandBy = true;
    Teach(*hero, {{2, 0}});
    ASSERT_EQ(hero->NowSkill()->Desc.Parameter(0), 1);
    hero->FindTarget(true);
    EXPECT_EQ(hero->Target(), hurt);
}

TEST_F(UnitLife, OneThatThrowsInItsStepAndAtItsDeathStillGoesOnAndIsRemoved) {
    // Both overrides throw, so the loop has to catch the error for each unit and carry on with its
    // step and removal.
    struct Faulty : App::Unit::NPC {
        void UseSkill() override { throw GameError("step"); }
        void OnDeadEvent(float) override { throw GameError("death"); }
    };
    Stage();
    const auto faulty = Make<Faulty>();
    faulty->Init(Make<App::Data::NPC>(2011, 1, UNIT_GROUP::ENEMY), arena);
    faulty->Spawn({-4, 0, 0});
    arena->Add(faulty);
    // The stunned hero cannot kill the faulty unit, which stands within reach, before it has
    // failed more than once.
    Give(*hero, STUN);
    Loop::Run(0.1);
    EXPECT_GT(TakeErrors().size(), 1u) << "it is stepped again after a failure";
    faulty->ForceDie(false);
    EXPECT_TRUE(RunUntil([&] { return arena->UnitsOf(UNIT_GROUP::ENEMY).size() == 1; }, 4));
    // The step errors were taken out above, so the error of the death comes first now.
    EXPECT_EQ(TakeErrors().at(0), "death");
}

TEST_F(UnitLife, RageEndsOnTimeAlsoWithoutARageSkill) {
    Stage();
    ASSERT_TRUE(monster->BeginRageMode(2));
    ASSERT_TRUE(hero->BeginRageMode(2));
    EXPECT_EQ(hero->NextSkill()->Idx(), hero->Data()->Desc->RageSkill);
    // The monster has no rage skill and keeps its usual one, yet its rage must still run out by
    // itself.
    EXPECT_EQ(monster->NextSkill()->Idx(), 1);

    Strike(*monster);
    EXPECT_EQ(monster->NowHP(), 1000);
    EXPECT_EQ(BattleLog::Count("miss"), 1);

    App::ApplySkill calming = Blow();
    calming.DispellGroup = 2;
    Strike(*hero, calming);
    EXPECT_FALSE(hero->RageMode());
    Loop::Run(1.9);
    EXPECT_TRUE(monster->RageMode());
    // This brings the time to 2.1 seconds, just past the 2 that were asked for.
    Loop::Run(0.2);
    EXPECT_FALSE(monster->RageMode());
}

TEST_F(UnitLife, AnotherGameSpeedSwapsTheCostumeEffect) {
    struct Dressed : App::Data::PC {
        using PC::PC;
        int getCostume() const override { return 100202; }
    };
    struct Bought : App::Unit::SpeedLevel {
        int GetSpeed() override { return level; }
        int level = 1;
    };
    // The replacement is put in before the stage is built, and the reference is kept so that the
    // level can be changed later.
    Bought& bought = App::Unit::SpeedLevel::Use<Bought>();
    Stage();
    const Ref<Node> view = arena->AddCharacter(Make<Dressed>(Field::NewCharacter(1002)->character))->Viewer();
    const auto shown = [&] {
        return std::pair(view->FindChild("spark_1")->IsActive(), view->FindChild("spark_2")->IsActive());
    };
    EXPECT_EQ(shown(), std::pair(true, false));
    bought.level = 3;
    arena->SetTimeScale(2);
    // No step lies between the change and this check, so the swap has to happen within
    // SetTimeScale().
    EXPECT_EQ(shown(), std::pair(false, true));
}
