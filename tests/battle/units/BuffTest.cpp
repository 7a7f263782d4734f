/*
 * Follows buffs on units through their life: given by a blow or directly, renewed, stacked,
 * ticking, dispelled or run out. The constructor sets up a stage with a hero and a monster, and
 * each test then gives table rows and lets the loop run. Checks cover the entries themselves and
 * what they leave on the unit, such as state, HP, size and the aura node.
 */
#include "tests/battle/units/UnitTest.h"

using App::Enum::STATS;

namespace {

class UnitBuffs : public UnitTest {
protected:
    UnitBuffs() { Stage(); }

    void Dispel(GameUnit& unit) {
        App::ApplySkill blow = Blow();
        blow.DispellGroup = 1;
        unit.ApplySkillDispel(*hero, blow, false);
    }

    static bool HasAura(GameUnit& unit) { return static_cast<bool>(unit.Viewer()->FindBelow("buff_up")); }
};

}  // namespace

TEST_F(UnitBuffs, ACuredUnitActsAgainAtOnceAndNoHitStunsABoss) {
    Strike(*monster, Blow(STUN));
    // The poison is laid over the stun on purpose, since its periodic work touches the same unit
    // while the stun must hold.
    Strike(*monster, Blow(POISON));
    Loop::Run(0.5);
    EXPECT_EQ(monster->State(), State::STUN) << "the upkeep of the poison must not lift the stun";

    monster->Buffs().DeleteBuffs(App::Enum::BUFF_TYPE::STUN);
    EXPECT_TRUE(monster->Buffs().IsEmpty()) << "all timed entries go with it";
    Loop::Step();
    EXPECT_EQ(monster->State(), State::IDLE);

    monster->Data()->Desc->Type2 = App::Enum::UNIT_TYPE_SIZE::BOSS;
    Strike(*monster, Blow(STUN));
    Strike(*monster, Push(3));
    Loop::Run(0.2);
    EXPECT_EQ(monster->State(), State::MOVE);
}

TEST_F(UnitBuffs, MoreHpAndSizeAreTakenBackByADispelAsByTime) {
    Strike(*monster);
    Give(*monster, MORE_HP);
    Give(*monster, GIANT);
    Give(*monster, TIMES);
    Loop::Run(0.5);
    // The blow leaves 900 of 1000 HP. Doubling the maximum adds the gained 1000 to the present HP
    // instead of scaling it, hence 1900 of 2000, or 0.95 on the bar.
    EXPECT_EQ(monster->NowHP(), 1900);
    EXPECT_NEAR(monster->HpBar()->Percent(), 0.95, 0.011);
    EXPECT_FLOAT_EQ(monster->Viewer()->LocalScale().x, 2);

    Dispel(*monster);
    Loop::Run(0.5);
    EXPECT_EQ(monster->MaxHP(), 1000);
    // Losing the buff cuts 1900 down to the old maximum. It does not return to the 900 from before
    // the buff.
    EXPECT_EQ(monster->NowHP(), 1000);
    EXPECT_EQ(monster->HpBar()->Percent(), 1);
    EXPECT_FLOAT_EQ(monster->Viewer()->LocalScale().x, 1);
    EXPECT_EQ(monster->Buffs().Count(), 1) << "what is not dispellable stays";

    Give(*monster, MORE_HP);
    Loop::Run(1.5);
    Give(*monster, MORE_HP);
    Loop::Run(1.5);
    // Three seconds after the first gift the entry is still there, though it lasts less than 2.1
    // seconds, as the last check shows. The second gift must therefore have restarted its time.
    EXPECT_EQ(monster->MaxHP(), 2000) << "renewed, not doubled";
    Loop::Run(0.6);
    EXPECT_EQ(monster->MaxHP(), 1000);
}

TEST_F(UnitBuffs, ALowerMaximumKillsNobody) {
    Strike(*monster, Blow(), 9);
    // The blow of 900 leaves 100 HP. Taking 500 off the maximum would push that below zero, so it
    // is held at 1.
    arena->hp = 500;
    monster->ResetStats();
    EXPECT_EQ(monster->NowHP(), 1);
}

TEST_F(UnitBuffs, ProductsAndSumsFollowTheOrderOfTheList) {
    const struct {
        std::vector<Row> rows;
        int big;
        float real;
        // The first two cases fit a factor of 1.5 and a sum of 100: 1000 * 1.5 + 100 = 1600, but
        // (1000 + 100) * 1.5 = 1650. The whole-number form rounds the factor to 2 first, giving
        // 2100 and 2200.
        int whole;
    } cases[] = {{{TIMES, PLUS}, 1600, 1600, 2100}, {{PLUS, TIMES}, 1650, 1650, 2200}, {{WEAK}, 700, -300, 0}};
    for (const auto& one : cases) {
        hero->RemoveBuff();
        for (const Row row : one.rows) Give(*hero, row);
        EXPECT_EQ(hero->Buffs().ApplyBuff(1000, STATS::ATK).Round(), one.big);
        EXPECT_FLOAT_EQ(hero->Buffs().ApplyBuff_FLOAT(STATS::ATK, 1000), one.real);
        EXPECT_EQ(hero->Buffs().ApplyBuff_INT(STATS::ATK, 1000), one.whole);
        EXPECT_EQ(hero->Buffs().ApplyBuff(1000, STATS::DEF), 1000);
    }
}

TEST_F(UnitBuffs, AnAuraThatWentToAnotherUnitIsNotTakenFromIt) {
    Give(*hero, AURA);
    const Ref<Node> aura = hero->Viewer()->FindBelow("buff_up");
    hero->RemoveEffect();
    Give(*monster, AURA);
    // The monster now wears the very node the hero had, so the hero's later clean-up must not
    // reach it through an old reference.
    ASSERT_EQ(monster->Viewer()->FindBelow("buff_up"), aura);
    Dispel(*hero);
    hero->RemoveEffect();
    EXPECT_TRUE(HasAura(*monster));
    Dispel(*monster);
    EXPECT_FALSE(HasAura(*monster));
}

TEST_F(UnitBuffs, StackedEntriesShareAnAuraUntilTheLastGoes) {
    Give(*hero, STACKS);
    Loop::Run(0.6);
    Give(*hero, STACKS);
    Loop::Run(0.6);
    // The first entry has run out by 1.2 seconds and the second, 0.6 old, still holds the shared
    // aura.
    EXPECT_EQ(hero->Buffs().Count(), 1);
    EXPECT_TRUE(HasAura(*hero));
    Loop::Run(0.6);
    EXPECT_FALSE(HasAura(*hero));
}

TEST_F(UnitBuffs, ATriggeredRowNeedsItsGroup) {
    Give(*hero, AFTER_AURA);
    EXPECT_TRUE(hero->Buffs().IsEmpty());
    Give(*hero, AURA);
    Give(*hero, AFTER_AURA);
    EXPECT_TRUE(hero->Buffs().FindBuff(AFTER_AURA));
}

TEST_F(UnitBuffs, PoisonTicksWithAShareOfTheHitAndKillsOnce) {
    Strike(*monster, Blow(POISON), 2);
    Loop::Run(5);
    // The blow costs 200, and three ticks of half that cost 300 more.
    EXPECT_EQ(monster->NowHP(), 1000 - 200 - 3 * 100);

    AddMonster(9);
    Strike(*monster, Blow(POISON), 4);
    // From 500 HP the blow takes 400, so the first tick of 200 is already deadly. Ticks still due
    // must not log a second death.
    Loop::Run(5);
    EXPECT_EQ(BattleLog::Count("death"), 1);
}
