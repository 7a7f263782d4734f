/*
 * Checks the stat formulas of a stage against numbers worked out by hand. The fixture writes a
 * stage row full of penalties and a few caps before it starts the stage, and gives the tests a
 * Model whose stats they set freely. Each test then changes the hero's Desc or stats and asks the
 * mode, mostly both with and without the handicap of the stage.
 */
#include "model/units/NPC.h"
#include "tests/support/StageTest.h"

using App::Enum::STATS;

namespace {

// A character with whatever stats a test gives it.
struct Model : App::Data::PC {
    explicit Model(int idx, int grade = 1) : PC(Record(idx, grade)) {}
    // The formulas read the stats through this override, so a value that a test writes into the
    // field counts from the next call on.
    const App::Net::Stats& GetStats() const override { return stats; }

    static Ref<App::Net::Character> Record(int idx, int grade) {
        const auto record = Make<App::Net::Character>();
        record->idx = idx;
        record->level.SetValue(1);
        record->grade.SetValue(grade);
        return record;
    }

    App::Net::Stats stats;
};

class Formulas : public StageTest {
protected:
    Formulas() {
        // Row and constants are put in place before Start, so that the stage begins under them.
        // The expected values of the tests below are derived from these numbers.
        tables["StageData_1"] = R"([{Stage: 1, LevelID: 1, MapID: 1, DecCRIT: 0.25, DecCPOW: 0.5, DecATTDELAY: 1,
            DecMOVSPD: 1, GRASSRatePenalty: 0.5, GRASSPenalty: 20, SOULRatePenalty: 0.25, SOULPenalty: 5,
            MANAPenalty: 30}])";
        consts["GrassValueOverRate"] = 2;
        consts["Soul_GetRate_Max"] = 0.8f;
        consts["Soul_GetSoul_Max"] = 40;
        Start();
        hero = Make<Model>(HERO);
    }

    Ref<Model> hero;
};

TEST_F(Formulas, AHandicapSlowsACharacterWithinItsFloorsAndCaps) {
    App::UnitDesc& desc = *hero->Desc;
    desc.MOVSPD = 4, desc.Max_MOVSPD = 10, desc.ATTDELAY = 2, desc.Max_ATTDELAY = 0.5f;
    desc.CRIT = 0.125f, desc.CPOW = 0.25f;

    // With stat 2 the penalty of 1 leaves a factor of 2: speed 4 * 2 = 8 and delay 2 / 2 = 1.
    // Critical chance is 0.125 + 2 - 0.25 = 1.875 and power 0.25 + 2 - 0.5 = 1.75. With stat 0 the
    // first three stay at their base, while power ends at 0. With stat 9 speed and delay stop at
    // their limits of 10 and 0.5.
    const struct {
        float stat, speed, delay, crit, power;
    } cases[] = {
        {0, 4, 2, 0.125f, 0}, {0.5f, 4, 2, 0.375f, 0.25f}, {2, 8, 1, 1.875f, 1.75f}, {9, 10, 0.5f, 8.875f, 8.75f}};
    for (const auto& each : cases) {
        for (const STATS stat : {STATS::MOVSPD, STATS::ATTDELAY, STATS::CRIT, STATS::CPOW})
            hero->stats[stat] = each.stat;
        EXPECT_EQ(mode->MOVSPD(*hero, nullptr, 0), each.speed) << each.stat;
        EXPECT_EQ(mode->ATTDELAY(*hero, nullptr, 0), each.delay) << each.stat;
        EXPECT_EQ(mode->crit(*hero, 0), each.crit) << each.stat;
        EXPECT_EQ(mode->CPOW(*hero, 0, nullptr), each.power) << each.stat;
    }
    hero->stats[STATS::ATTDELAY] = 1;
    // Without the penalty, stat 1 alone halves the delay: 2 / (1 + 1) = 1.
    EXPECT_EQ(mode->ATTDELAY(*hero, nullptr, 1), 1) << "a screen shows it without the handicap";
}

TEST_F(Formulas, MonstersGainHitAndDodgeOnlyAboveTheirStartLevel) {
    // Level 10 is where the growth starts, so levels 9 and 10 add nothing and level 14 adds four
    // steps: a hit of 1 + 0.5 * 4 = 3 and a dodge of 1.
    for (const auto& [level, steps] : {std::pair(9, 0), {10, 0}, {14, 4}}) {
        const auto monster = Make<App::Data::NPC>(2011, level, UNIT_GROUP::ENEMY);
        App::UnitDesc& desc = *monster->Desc;
        desc.HIT = 1, desc.HIT_inc = 0.5f, desc.DOD = 0, desc.DOD_inc = 0.25f, desc.HIT_inc_start_Lv = 10;
        EXPECT_EQ(mode->HIT(*monster, nullptr), 1 + 0.5f * steps);
        EXPECT_EQ(mode->DOD(*monster, nullptr), 0.25f * steps);
        // The stage's penalty on speed is for characters; a monster keeps the value of its row.
        EXPECT_EQ(mode->MOVSPD(*monster, nullptr, 0), desc.MOVSPD);
    }
}

TEST_F(Formulas, OnlyACharacterGainsByItsShareOfAStat) {
    hero->Desc->HP = 100, hero->Desc->HP_inc = 2;
    hero->stats = {{{STATS::BASE_HP, 20}, {STATS::HP, 1}}};
    // The 120 is the base of 100 plus BASE_HP of 20, and the final 2 is one plus the HP share of
    // 1. Level 4 means three steps above the first.
    const BigInteger gained = BigInteger(120) * BigInteger(hero->GetGradeParam(2)) * 2;
    EXPECT_EQ(mode->maxHp(*hero, 4, 2), mode->calculateByLevel(gained, 2, 3));
    // On the enemy's side the same unit loses the grade factor and the share, but keeps the flat
    // 20.
    hero->Group = UNIT_GROUP::ENEMY;
    EXPECT_EQ(mode->maxHp(*hero, 4, 2), mode->calculateByLevel(120, 2, 3));
}

TEST_F(Formulas, SoulsAndManaStayBetweenTheirBounds) {
    const struct {
        float stat;
        int souls, soulsOfOneKill, mana;
    } cases[] = {{0, 10, 5, 10}, {10, 15, 8, 10}, {60, 40, 20, 30}};
    for (const auto& each : cases) {
        hero->stats[STATS::SOULGAIN_UP] = hero->stats[STATS::FAKE_MANA] = each.stat;
        EXPECT_EQ(mode->SoulGain(*hero, true, true), each.souls);
        EXPECT_EQ(mode->SoulGain(*hero, true, false), each.soulsOfOneKill);
        EXPECT_EQ(mode->FakeMana(*hero, true, false), each.mana);
    }
    hero->stats[STATS::SOULGAIN_RATE] = 2;
    // The cap of 0.8 holds only for the call with true; the other lets the same stat reach 2.3.
    EXPECT_FLOAT_EQ(mode->SoulGainRate(*hero, true), 0.8f);
    EXPECT_FLOAT_EQ(mode->SoulGainRate(*hero, false), 2.3f);
}

TEST_F(Formulas, TheWarpGaugeGrowsWithARateAboveOneUpToItsCap) {
    const auto jumper = Make<Model>(1004, 6);
    const TBL::Data::CActive skill = jumper->Active.At(4)->Desc;
    const int base = CeilToInt(skill.Parameter(1));
    EXPECT_EQ(mode->CorvayneRate(*jumper, true), skill.Parameter(0));
    // While the stats add nothing, the penalty does not push the gauge below its base.
    EXPECT_EQ(mode->CorvayneGauage(*jumper, 1, true), base);

    jumper->stats[STATS::CORVANE_GAUGE_UP] = 60;
    // The part of the rate above one counts GrassValueOverRate times: 1 + (1.5 - 1) * 2 = 2,
    // applied to the base and the 60 together.
    EXPECT_EQ(mode->CorvayneGauage(*jumper, 1.5f, false), 2 * (base + 60));
    EXPECT_EQ(mode->CorvayneGauage(*jumper, 1.5f, true), 50);
}

}  // namespace
