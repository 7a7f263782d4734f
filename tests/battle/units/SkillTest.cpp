/*
 * Tests how a unit picks and carries out skills, and what a hit does to whom. The UnitSkills tests
 * let units act in the running loop and watch their states and the battle log. The UnitHits tests
 * mostly strike directly and compare the loss of HP, the range or the floating text. Both names
 * stand for the same fixture, so they differ only in how the tests are grouped.
 */
#include "battle/show/FloatingValue.h"
#include "battle/show/text/SpriteText.h"
#include "tests/battle/units/UnitTest.h"

using App::Enum::DamageType;
using App::Enum::SKILL_RANGE;
using UnitSkills = UnitTest;
using UnitHits = UnitTest;

TEST_F(UnitSkills, APartyClearsAStageByItself) {
    const auto field = Open();
    for (const int id : {1001, 1002, 1003, 1005, 1013}) field->party.push_back(Field::NewCharacter(id, 10, 3));
    // The formula spreads the ten monsters over five groups of ids and up to three kinds in each:
    // i = 0 gives 2011, i = 1 gives 2022 and i = 5 gives 2013.
    for (int i = 0; i < 10; ++i) field->monsters.push_back({2011 + i % 5 * 10 + i % 3, 8, 1 + i / 2});
    field->Load();
    ASSERT_TRUE(RunUntil([&] { return field->StageNo() == 2; }));
    EXPECT_GE(BattleLog::Count("death"), 10);
}

TEST_F(UnitSkills, TheRotationPassesOverWhatTheGradeLocks) {
    Stage();
    // The second number is the grade a skill needs, so skill 2 is locked until grade 4.
    hero->Data()->Desc->SkillSeq2 = {{1, 0}, {2, 4}, {3, 0}};
    // Turns the rotation on until skill 3 has just been given, so that the next one is known to be
    // 1.
    while (hero->NextSkill()->Idx() != 3) {
    }
    const auto next = [&](int count) {
        std::string order;
        while (count-- > 0) order += std::to_string(hero->NextSkill()->Idx());
        return order;
    };
    // Four calls leave the rotation on 3 again, which is why the unlocked order also starts with
    // 1.
    EXPECT_EQ(next(4), "1313");
    hero->Data()->SetGrade(4);
    EXPECT_EQ(next(4), "1231");
}

TEST_F(UnitSkills, WhenTheTargetFallsBeforeTheBlowAnotherIsHitOrTheAttackEnds) {
    Stage();
    Teach(*hero, {{1, 0}});
    const Ref<GameUnit> near = AddMonster(-4), beside = AddMonster(-3.9f);
    ASSERT_TRUE(RunUntil([&] { return hero->State() == State::ATTACK_ING; }, 2));
    ASSERT_EQ(hero->Target(), near);
    // The target is killed between the start of the attack and its blow, which then has to find
    // the other monster in reach.
    near->ForceDie(false);
    ASSERT_TRUE(RunUntil([&] { return hero->State() != State::ATTACK_ING; }, 2));
    EXPECT_EQ(beside->NowHP(), 900);

    ASSERT_TRUE(RunUntil([&] { return hero->State() == State::ATTACK_ING; }, 2));
    beside->ForceDie(false);
    EXPECT_TRUE(RunUntil([&] { return hero->State() == State::MOVE; }, 2));
    // With both near ones gone the attack ends without a blow, since the last monster at x = 5 is
    // out of reach.
    EXPECT_EQ(monster->NowHP(), 1000);
}

TEST_F(UnitSkills, AnAnimationWithoutEventsStillDeliversEveryHit) {
    Stage(1006);
    Teach(*hero, {{1, 0}});
    // Hits normally arrive through these events. Without listeners the attack still has to deliver
    // both of its hits of 50.
    hero->Viewer()->GetBelow<Figure>()->onEvent.Clear();
    // The hero must be seen walking first, so that the attack checked below starts after the
    // monster has been put in reach.
    ASSERT_TRUE(RunUntil([&] { return hero->State() == State::MOVE; }, 5));
    monster->Spawn({-4, 0, 0});
    ASSERT_TRUE(RunUntil([&] { return hero->State() == State::ATTACK_DELAY; }, 5));
    EXPECT_EQ(BattleLog::Count("hit", {"P1006", "50"}), 2);
}

TEST_F(UnitSkills, ACastIsFollowedByItsLoopsAndThenTheBlow) {
    Stage(1009);
    Teach(*hero, {{3, 0}});
    std::string passes;
    hero->Viewer()->GetBelow<Figure>()->onComplete.Add(
        [&](const Ref<TrackEntry>& pass) { passes += pass->Name() + " "; });
    monster->Spawn({0, 0, 0});
    ASSERT_TRUE(RunUntil([&] { return monster->NowHP() < 1000; }, 5));
    // The run stops at the first loss of HP, so the end of the record shows what came before the
    // blow: the cast once, then the loop twice.
    EXPECT_TRUE(passes.ends_with("stir_up stir stir ")) << passes;
}

TEST_F(UnitSkills, ACuringSkillEndsTheStunOfItsTarget) {
    Stage(1009);
    Teach(*hero, {{4, 0}});
    Give(*monster, STUN);
    ASSERT_TRUE(RunUntil([&] { return monster->State() == State::STUN; }, 0.1));
    // The stun would last 30 seconds by itself, so an empty list within 3 can only come from the
    // cure.
    ASSERT_TRUE(RunUntil([&] { return monster->Buffs().IsEmpty(); }, 3));
    EXPECT_TRUE(RunUntil([&] { return monster->State() == State::MOVE; }, 3 * Loop::FRAME_SECONDS));
}

TEST_F(UnitSkills, ASummoningIsPassedOverWhileItsSummonsAreAllThere) {
    Stage(1001, 2303);
    Teach(*monster, {{3, 0}, {1, 0}});
    const auto summons = [&] { return arena->GetNumUnit(2151, true, App::Enum::UNIT_GROUP::ENEMY); };
    // Five rounds give the summoning several chances, more than are needed to bring out its two
    // summons.
    for (int round = 0; round < 5; ++round) {
        monster->NextSkill();
        monster->SetState(State::IDLE);
        Loop::Run(2);
    }
    EXPECT_EQ(summons(), 2);
    // Two calls in a row give skill 1, although skill 3 comes between them in the sequence.
    EXPECT_EQ(monster->NextSkill()->Idx(), 1);
    EXPECT_EQ(monster->NextSkill()->Idx(), 1);
}

TEST_F(UnitSkills, AMythicWeaponPutsItsSkillInThePlaceOfAnother) {
    Stage();
    hero->Data()->Desc->SkillSeq2 = {{2, 0}};
    EXPECT_EQ(hero->NextSkill()->Idx(), 2);
    hero->Data().As<App::Data::PC>()->pWeapon = 1007;
    EXPECT_EQ(hero->NextSkill()->mythSkillIdx, 100108);
}

TEST_F(UnitSkills, ABuffBoundToASkillEndsWithItAndOneOfTheModeStays) {
    Stage();
    hero->NowSkill()->apply->BuffList = Table::GenData().Buff.Find(FOR_SKILL);
    hero->ApplySkillBuff(*hero->NowSkill(), GameUnit::AT_USE);
    ASSERT_EQ(hero->Buffs().Count(), 1);
    // Choosing the next skill ends the buff that the former skill brought along.
    hero->NextSkill();
    EXPECT_EQ(hero->Buffs().Count(), 0);

    const Ref<GameUnit> fresh = AddMonster(9);
    // The same row given directly is not tied to a skill, so a change of skill must leave it
    // alone.
    Give(*fresh, FOR_SKILL);
    fresh->NextSkill();
    EXPECT_EQ(fresh->Buffs().Count(), 1);
}

TEST_F(UnitHits, DamageByDefenceImmunityAndCritical) {
    const struct {
        DamageType property;
        int immune, atk;
        float critical, power;
        int loss;
    } cases[] = {
        {DamageType::PHYSICAL, 0, 100, 0, 2, 70},         {DamageType::MAGICAL_DISTANCE, 0, 100, 0, 2, 90},
        {DamageType::DISTANCE, 0, 100, 0, 2, 100},        {DamageType::PHYSICAL, 0, 20, 0, 2, 1},
        {DamageType::PHYSICAL, 0, 100, 1, 2, 170},        {DamageType::DISTANCE, 0, 210, 1, 0.5f, 220},
        {DamageType::PHYSICAL_DISTANCE, 1, 100, 1, 2, 1}, {DamageType::MAGICAL_DISTANCE, 10, 100, 0, 2, 1},
        {DamageType::PHYSICAL, 11, 100, 0, 2, 70},        {DamageType::DISTANCE, 9, 100, 0, 2, 1},
        {DamageType::MAGICAL, 1, 100, 0, 2, 90},
    };
    Stage();
    arena->def = 30;
    arena->mdef = 10;
    for (const auto& one : cases) {
        App::ApplySkill blow = Blow();
        blow.Property = one.property;
        monster->Data()->Desc->Immune = static_cast<float>(one.immune);
        arena->atk = one.atk;
        arena->critical = one.critical;
        arena->power = one.power;
        Strike(*monster, blow);
        EXPECT_EQ(1000 - monster->NowHP(), one.loss) << "case " << &one - cases;
        EXPECT_NEAR(monster->HpBar()->Percent(), 1 - one.loss / 1000.0, 0.011);
        // Heals in full, so that the next case counts from 1000 again.
        monster->OnHeal(1);
    }

    arena->critical = 1;
    monster->Data()->Desc->Immune = 0;
    Strike(*monster, Blow(), 50);
    // The last case left an attack of 100, so the blow is 50 * 100 - 30 = 4970. The critical rate
    // is 1, yet the hit is logged as plain.
    EXPECT_EQ(BattleLog::Count("hit", {"4970", "plain"}), 1) << "more than all its HP is never critical";
}

TEST_F(UnitHits, OneInTwentyLandsWhateverTheDodge) {
    Stage();
    arena->hit = -3;
    for (int blow = 0; blow < 2000; ++blow) monster->OnDamaged(*hero, Blow(), 0, false);
    // One in twenty of 2000 blows is 100. The standard deviation is just under 10, so a spread of
    // 30 rarely fails by chance.
    EXPECT_NEAR(BattleLog::Count("hit"), 100, 30);
}

TEST_F(UnitHits, TheRangeCountsFromTheTargetAwayFromTheAttacker) {
    Stage();
    const Ref<GameUnit> before = AddMonster(4.5f), inside = AddMonster(7), beyond = AddMonster(7.1f);
    const auto losses = [&] {
        std::vector<int> lost;
        for (const Ref<GameUnit>& unit : {before, monster, inside, beyond}) {
            lost.push_back(1000 - unit->NowHP().IntValue());
            // Each reading heals the units again, so the next one shows the loss of a single blow.
            unit->OnHeal(1);
        }
        return lost;
    };
    App::ApplySkill blow = Blow();
    blow.RangeValue = {0.5f, 2};
    blow.Parameter = {0.5f};
    blow.Value_Level = 0.5f;

    blow.RangeType = SKILL_RANGE::RANGE_AT_ONCE;
    hero->ApplySkillDamage(blow, 1, monster, 3);
    // The hero strikes from the left, so the range runs right from the target at 5 to 5 + 2 = 7,
    // its end included. The monster at 4.5 is on the wrong side and the one at 7.1 too far.
    EXPECT_EQ(losses(), (std::vector{0, 200, 100, 0}));
    blow.RangeType = SKILL_RANGE::RANGE_BY_DIST;
    hero->ApplySkillDamage(blow, 1, monster, 1);
    // This step covers only the band from 0.5 to 2 beyond the target, from 5.5 to 7, and so misses
    // the target itself.
    EXPECT_EQ(losses(), (std::vector{0, 0, 100, 0}));
    hero->Spawn({9, 0, 0});
    hero->ApplySkillDamage(blow, 1, monster, 1);
    // From x = 9 the band is mirrored to 4.5 down to 3, and only the monster at 4.5 stands in it.
    EXPECT_EQ(losses(), (std::vector{100, 0, 0, 0}));
}

TEST_F(UnitHits, NumbersAndWordsRiseInTheirColours) {
    Stage();
    const auto shows = [](GameUnit& unit, const std::string& text, Color color) {
        // The newest text is the last in the list, so each check has to come before the next one
        // is shown.
        const Ref<SpriteText> last = unit.Viewer()->GetAllBelow<FloatingValue>().back()->spriteText;
        EXPECT_EQ(last->GetText(), text);
        EXPECT_EQ(last->Color1().ToHex(), color.ToHex()) << text;
    };
    App::ApplySkill blow = Blow();
    Strike(*monster, blow);
    shows(*monster, "100", Color::White());
    Strike(*hero, blow);
    shows(*hero, "100", Color::Bytes(255, 109, 109));
    blow.IsSkill = true;
    Strike(*monster, blow);
    shows(*monster, "100", Color::Bytes(255, 224, 78));
    blow.Property = DamageType::MAGICAL_DISTANCE;
    Give(*monster, WARD);
    Strike(*monster, blow);
    shows(*monster, "Range\nImmune", Color::Bytes(109, 205, 255));
    hero->Data()->Desc->Immune = 1;
    Strike(*hero);
    shows(*hero, "Immune", Color::Bytes(255, 109, 109));

    Give(*hero, TIMES);
    Give(*hero, PLUS);
    Loop::Run(0.4);
    // Both buffs were given together, but their words appear one after the other: the first is
    // still the latest at 0.4 seconds, the second has followed by 0.6.
    shows(*hero, "Stronger", Color::Bytes(20, 246, 17));
    Loop::Run(0.2);
    shows(*hero, "Heavier", Color::Bytes(255, 109, 109));
    monster->BeginRageMode(1);
    Strike(*monster);
    shows(*monster, "Miss", Color::White());
}

TEST_F(UnitHits, WhoDiesWhileATimerRunsStaysDead) {
    Stage();
    for (const double after : {0.05, 0.6}) {  // in the damaged animation, and in the delay that follows
        for (const bool byForce : {false, true}) {
            const Lease<GameUnit> victim = AddMonster(8);
            Loop::Run(0.1);
            Strike(*victim, Push(1, App::Enum::SKILL_BUFF::KNOCK_BACK_FAST));
            // The fast push moves the unit from 8 to 9 at once, without a step of the loop.
            EXPECT_FLOAT_EQ(victim->Position().x, 9);
            Loop::Run(after);
            ASSERT_EQ(victim->State(), after < 0.1 ? State::DAMAGED : State::ATTACK_DELAY);
            byForce ? victim->ForceDie(false) : Strike(*victim, Blow(), 20);
            // More HP and fresh stats after death are the likeliest ways to bring the unit back,
            // so both are tried.
            Give(*victim, MORE_HP);
            victim->ResetStats();
            // The run ends when the lease is empty or as soon as the unit shows life. The empty
            // lease is tested first, as the other conditions use the unit.
            RunUntil([&] { return !victim || !victim->IsDead() || victim->NowHP() > 0; }, 4);
            EXPECT_FALSE(victim);
        }
    }
}
