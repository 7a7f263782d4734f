/*
 * Covers the two ways a unit is moved other than by walking: being knocked back through the air
 * and dashing through its enemies. The knock-back tests compare positions at set times with the
 * arc and its limits. The dash tests call BeginDash(), interrupt the movement and let
 * ExpectDashStops() check that it neither goes on nor hits.
 */
#include "tests/battle/units/UnitTest.h"

namespace {

class UnitMotions : public UnitTest {
protected:
    // The hero is under way, towards the monster at x = 2.
    void BeginDash() {
        Stage();
        Teach(*hero, {{3, 0}});
        monster->Spawn({2, 0, 0});
        // A failed ASSERT leaves only this helper, not the test that called it.
        ASSERT_TRUE(RunUntil([&] { return hero->Position().x > -4.5f; }, 3));
        // The sequence is replaced once the dash is under way, so that no second dash follows it.
        hero->Data()->Desc->SkillSeq2 = {{1, 0}};
    }

    void ExpectDashStops() {
        const float x = hero->Position().x;
        Loop::Run(0.3);
        EXPECT_LT(hero->Position().x, x + 0.6f);
        // Blows that the test itself lands on the hero are logged with the same word, so they are
        // allowed for here.
        EXPECT_EQ(BattleLog::Count("hit", {"P1001"}), blowsOfTheTest);
    }

    int blowsOfTheTest = 0;
};

}  // namespace

TEST_F(UnitMotions, AKnockBackArcsUpwardEitherWayWaitsInAPauseAndEndsAtTheLeftLimit) {
    Stage();
    Strike(*monster, Push(4));
    Strike(*hero, Push(20));
    Loop::Run(1);
    EXPECT_NEAR(monster->Position().y, 2, 0.05);
    // The arc rises to half the distance covered. The left limit of -14 cuts the push of 20 to 9,
    // hence 4.5.
    EXPECT_NEAR(hero->Position().y, 4.5, 0.05);
    // This lands in mid-air and must be ignored, so the monster comes down at 5 + 4 = 9.
    Strike(*monster, Push(4));

    arena->Pause();
    const Vec3 held = hero->Position();
    Loop::Run(5);
    EXPECT_EQ(hero->Position(), held);
    arena->Resume();

    Loop::Run(0.9);
    EXPECT_EQ(hero->State(), State::DAMAGED);
    Loop::Run(0.2);
    EXPECT_LT(Distance(hero->Position(), {-14, 0, 0}), 0.01f);
    EXPECT_LT(Distance(monster->Position(), {9, 0, 0}), 0.01f) << "who is in the air is not pushed again";
    EXPECT_NE(hero->State(), State::DAMAGED);
}

TEST_F(UnitMotions, AKnockBackLandsAtTheCamerasLimitAndEndsWithTheUnitsLife) {
    Stage();
    arena->MaxX = 7;
    Strike(*monster, Push(4));
    Loop::Run(1.2);
    // A push of 4 from x = 5 would end at 9, but MaxX holds it at 7.
    EXPECT_LT(Distance(monster->Position(), {7, 0, 0}), 0.1f);

    Loop::Run(3);
    arena->MaxX = 20;
    Strike(*monster, Push(4));
    Loop::Run(0.5);
    arena->ClearWithoutPC(false);
    const Ref<GameUnit> next = AddMonster(3);
    // The pool hands out the same unit again, so a flight left over from its former life would
    // carry it away from x = 3.
    ASSERT_EQ(next, monster);
    Loop::Run(1);
    EXPECT_EQ(next->Position(), Vec3(3, 0, 0));
}

TEST_F(UnitMotions, ADashHitsWhomItPassesOnceAndEndsBehindItsTarget) {
    BeginDash();
    hero->NowSkill()->apply->RangeType = App::Enum::SKILL_RANGE::SINGLE;
    const Ref<GameUnit> passed = AddMonster(-2);
    Give(*passed, STUN);
    ASSERT_TRUE(RunUntil([&] { return hero->State() == State::ATTACK_DELAY; }, 3));
    // The dash ends 1.5 beyond the monster at x = 2.
    EXPECT_NEAR(hero->Position().x, 3.5, 0.01);
    EXPECT_EQ(BattleLog::Count("hit", {"P1001", BattleLog::Word(*passed)}), 1);
    EXPECT_LT(monster->NowHP(), 1000);
}

TEST_F(UnitMotions, AStunStopsADash) {
    BeginDash();
    Give(*hero, STUN);
    ExpectDashStops();
}

TEST_F(UnitMotions, AKnockBackStopsADash) {
    BeginDash();
    Strike(*hero, Push(2));
    blowsOfTheTest = 1;
    ExpectDashStops();
    EXPECT_EQ(hero->Position().y, 0);
}

TEST_F(UnitMotions, TheEndOfTheStageStopsADash) {
    BeginDash();
    arena->ClearWithoutPC(false);
    ExpectDashStops();
}
