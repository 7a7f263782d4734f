/*
 * Checks the stat formulas against numbers worked out by hand. A sample unit with round values
 * passes through a formula object whose hit chance and helper level are fixed, first with bonuses,
 * then with one buff at a time. Later tests cover levels bought in the shop and the two ways of
 * raising a growth factor to a power. The last one shows that the loaded tables decide between
 * these ways.
 */
#include "battle/mode/StatFormulas.h"

#include "battle/units/BuffList.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

namespace {
using namespace App;
using Enum::GAME_MODE;
using Enum::STATS;
using Enum::UNIT_GROUP;
using Game::StatFormulas;

// Fixed answers for the two overrides keep the expected numbers independent of an account. The
// helper level of 5 is what the stand-by cases count on.
struct Formulas : StatFormulas {
    explicit Formulas(GAME_MODE kind) : StatFormulas(kind) {}
    float HIT(const Data::Unit&, const BuffList*) override { return 1; }
    int HelperLevel(int) const override { return 5; }
};

// Level 3, grade 2 (x 1.5625), and round numbers that double with each level.
struct Sample : Data::NPC {
    // Bonuses go straight into stats, which GetStats returns, so a case sees just the bonuses it
    // lists.
    Sample(UNIT_GROUP group, std::initializer_list<std::pair<STATS, float>> bonuses) : NPC(2011, 3, group) {
        SetGrade(2);
        for (const auto& [kind, value] : bonuses) stats[kind] = value;
        // At level 3 the growth is 2 x 2 = 4, so health is 1600 x 4 x 1.5625 = 10000 and attack
        // 160 x 4 x 1.5625 = 1000. The fractions below are exact in binary, which keeps rounding
        // out of the comparisons.
        Desc->HP = 1600, Desc->ATK = 160, Desc->DEF = 32, Desc->MDEF = 16;
        Desc->HP_inc = Desc->ATT_inc = Desc->DEF_inc = 2;
        Desc->CRIT = 0.25f, Desc->CPOW = 1.5f, Desc->DOD = 0.125f;
        Desc->ATTDELAY = 1, Desc->Max_ATTDELAY = 0.25f, Desc->MOVSPD = 4;
    }
    const Net::Stats& GetStats() const override { return stats; }

    Net::Stats stats;
};

class StatFormulasTest : public EngineTest {
protected:
    StatFormulasTest() { TestTables::UseWorld(); }
};

TEST_F(StatFormulasTest, EachFormulaGivesItsNumber) {
    using Read = std::function<float(Formulas&, Sample&)>;
    const Read hp = [](Formulas& f, Sample& u) { return f.MaxHP(u, nullptr).ToFloat(); };
    const Read atk = [](Formulas& f, Sample& u) { return f.ATK(u, nullptr).ToFloat(); };
    const Read def = [](Formulas& f, Sample& u) { return f.DEF(u, nullptr).ToFloat(); };
    const Read mdef = [](Formulas& f, Sample& u) { return f.MDEF(u, nullptr).ToFloat(); };
    const Read delay = [](Formulas& f, Sample& u) { return f.ATTDELAY(u, nullptr, 0); };
    const Read speed = [](Formulas& f, Sample& u) { return f.MOVSPD(u, nullptr, 0); };
    // The flag is set before the formula runs. It can't leak into other cases, because each one
    // builds its own unit.
    const Read standByHp = [&](Formulas& f, Sample& u) { return u.IsStandBy = true, hp(f, u); };
    using enum UNIT_GROUP;
    // A case names its formula, unit group, bonuses and result; the mode is the scenario unless
    // given. The table must stay a braced aggregate, since that is what keeps the arrays behind
    // the initializer lists alive as long as the table.
    const struct {
        const char* name;
        Read read;
        UNIT_GROUP group;
        std::initializer_list<std::pair<STATS, float>> stats;
        float expected;
        GAME_MODE mode = GAME_MODE::SCENARIO;
    } cases[] = {
        {"a monster only grows", hp, ENEMY, {{STATS::HP, 1}, {STATS::LEVEL_UP, 1}}, 6400},
        {"grade", hp, PLAYER, {}, 10000},
        {"flat before share", hp, PLAYER, {{STATS::BASE_HP, 1600}, {STATS::HP, 0.5f}}, 30000},
        {"whole bonus levels", hp, PLAYER, {{STATS::LEVEL_UP, 1.9f}}, 20000},
        {"no levels in a raid", hp, PLAYER, {}, 2500, GAME_MODE::RAID},
        {"none in the kingdom", atk, PLAYER, {}, 250, GAME_MODE::CAPSULEKINGDOM},
        {"but for the cave's monsters", hp, ENEMY, {}, 6400, GAME_MODE::CAVE},
        {"stand-by has the helper's level", standByHp, PLAYER, {}, 40000},
        {"but not in a dungeon", standByHp, PLAYER, {}, 10000, GAME_MODE::DUNGEON},
        {"attack", atk, PLAYER, {{STATS::BASE_ATK, 160}, {STATS::ATK, 1}}, 4000},
        {"defence", def, PLAYER, {{STATS::BASE_DEF, 16}, {STATS::DEF, 1}, {STATS::MDEF, 3}}, 600},
        {"magic defence", mdef, PLAYER, {{STATS::BASE_DEF, 16}, {STATS::DEF, 1}, {STATS::MDEF, 3}}, 800},
        {"a chosen level", [](Formulas& f, Sample& u) { return f.MaxHP(u, 1, 0).ToFloat(); }, PLAYER, {}, 2500},
        {"a chosen grade", [](Formulas& f, Sample& u) { return f.MaxHP(u, 0, 1).ToFloat(); }, PLAYER, {}, 8000},
        {"critical",
         [](Formulas& f, Sample& u) { return f.CRIT(u, nullptr, 0.125f); },
         PLAYER,
         {{STATS::CRIT, 0.5f}},
         0.625f},
        {"its power", [](Formulas& f, Sample& u) { return f.CPOW(u, 0, nullptr); }, PLAYER, {{STATS::CPOW, 1}}, 2.5f},
        {"dodge", [](Formulas& f, Sample& u) { return f.DOD(u, nullptr); }, ENEMY, {{STATS::DOD, 0.25f}}, 0.375f},
        {"delay", delay, PLAYER, {{STATS::ATTDELAY, 1}}, 0.5f},
        {"shortest delay", delay, PLAYER, {{STATS::ATTDELAY, 9}}, 0.25f},
        {"a monster's delay", delay, ENEMY, {{STATS::ATTDELAY, 1}}, 1},
        {"the helper's speed", speed, HELPER, {{STATS::MOVSPD, 0.5f}}, 6},
        {"a pet's speed", speed, PET, {{STATS::MOVSPD, 0.5f}}, 4},
        {"lowest speed", speed, PLAYER, {{STATS::MOVSPD, -2}}, 0.4f},
    };
    // Some cases traced: a flat 1600 joins the base before growth, so (1600 + 1600) x 4 x 1.5625 x
    // 1.5 = 30000. A bonus of 1.9 levels counts as one, giving 20000. Stand-by uses level 5, so
    // 1600 x 16 x 1.5625 = 40000. In MaxHP's longer form a zero level or grade means the unit's
    // own. CRIT takes its last argument off: 0.25 + 0.5 - 0.125 = 0.625. A delay bonus divides, 1
    // / (1 + 1) = 0.5, down to the limit in Max_ATTDELAY.
    for (const auto& test : cases) {
        Formulas formulas(test.mode);
        Sample unit(test.group, test.stats);
        EXPECT_FLOAT_EQ(test.read(formulas, unit), test.expected) << test.name;
    }
}

TEST_F(StatFormulasTest, ABuffChangesItsOwnStatAlone) {
    // The multiplier, and what the stat then reads. In the order of readWith.
    const std::tuple<STATS, float, float> cases[] = {
        {STATS::HP, 2, 20000},     {STATS::ATK, -0.25f, 750},        {STATS::DEF, 2, 400},
        {STATS::MDEF, 2, 200},     {STATS::CRIT, 2, 0.5f},           {STATS::EVD_CRIT, 2, 0.25f},
        {STATS::CPOW, 2, 3},       {STATS::CPOW_DEF, 2, 1},          {STATS::DOD, 2, 0.25f},
        {STATS::MOVSPD, -2, 0.4f}, {STATS::ATTDELAY, 0.125f, 0.125f}};
    // Rows use the stat's number as their key too, so a buff can be found by its stat. The level
    // row uses the other kind of calculation and adds two levels.
    std::string rows = R"([{"SeqNo":16,"StatType":16,"ApplyCalc":2,"ApplyValue":2})";
    for (const auto& [stat, factor, expected] : cases)
        rows += Text::Format(R"(,{{"SeqNo":{0},"StatType":{0},"ApplyCalc":1,"ApplyValue":{1}}})", int(stat), factor);
    TestTables::UseWorld({{"Buff", rows + "]"}});

    Formulas f(GAME_MODE::SCENARIO);
    const Sample u(UNIT_GROUP::PLAYER, {{STATS::EVD_CRIT, 0.125f}, {STATS::CPOW_DEF, 0.5f}});
    const auto readWith = [&](STATS stat) {
        BuffList list;
        // NONE has no row, so the list stays empty and the plain values come back.
        if (const auto row = Table::Reader().Buff.Find(int(stat))) {
            const Ref<Buff> entry = Global::Pool::Buff().GetObject();
            entry->Init(row, 0, 0, 0, 1);
            list.Add(entry);
        }
        const BuffList* b = &list;
        return std::vector{f.MaxHP(u, b).ToFloat(), f.ATK(u, b).ToFloat(), f.DEF(u, b).ToFloat(),
                           f.MDEF(u, b).ToFloat(),  f.CRIT(u, b, 0),       f.EVD_CRIT(u, b),
                           f.CPOW(u, 0, b),         f.CPOW_DEF(u, b),      f.DOD(u, b),
                           f.MOVSPD(u, b, 0),       f.ATTDELAY(u, b, 0)};
    };
    for (size_t place = 0; const auto& [stat, factor, expected] : cases) {
        std::vector<float> wanted = readWith(STATS::NONE);
        // The place in the table is also the place in the list of readings, so both orders must
        // change together. Comparing whole lists catches a buff that spills over into another
        // stat.
        wanted[place++] = expected;
        EXPECT_EQ(readWith(stat), wanted) << EnumName(stat);
    }
    std::vector<float> grown = readWith(STATS::NONE);
    // The first four readings depend on level: two more levels at a factor of 2 make them four
    // times as large. The other seven must stay as they were.
    for (int place = 0; place < 4; ++place) grown[place] *= 4;
    EXPECT_EQ(readWith(STATS::LEVEL_UP), grown);
}

TEST_F(StatFormulasTest, BoughtLevelsFightButAreNotReported) {
    Global::Data::User().ShopBuff().Set(Enum::SHOP_BUFF::CHAR_LVL_UP, 2.7);
    Formulas formulas(GAME_MODE::SCENARIO);
    const Sample unit(UNIT_GROUP::PLAYER, {{STATS::LEVEL_UP, 1}});
    // Level 3, one bonus level and two whole bought ones make 6: 1600 x 32 x 1.5625 = 80000.
    // Without the bought ones it is level 4, 1600 x 8 x 1.5625 = 20000.
    EXPECT_EQ(formulas.MaxHP(unit, nullptr), 80000);
    EXPECT_EQ(formulas.MaxOffHP(unit), 20000);
}

TEST_F(StatFormulasTest, GrowthInBothForms) {
    const auto New = StatFormulas::GetCalculatedByLevelValueNew, Old = StatFormulas::GetCalculatedByLevelValueOld;
    // Zero or negative factors leave the value unchanged. The older form loses steps at some large
    // counts: 80000 steps grow like 79998. Factors are widened from float for the expected
    // logarithm, since over 50000 steps the rounding of 1.03f alone would shift it by about 6e-4,
    // more than the tolerance.
    const struct {
        decltype(New) form;
        float val, step;
        double log10;  // of the factor
    } cases[] = {
        {New, 10, 4, 4},
        {New, 1, 500, 0},
        {New, 0, 5, 0},
        {New, -2, 5, 0},
        {New, 0.5f, 12, 12 * std::log10(0.5)},
        {New, 1.03f, 50000, 50000 * std::log10(double{1.03f})},
        {Old, 2, 10, 10 * std::log10(2.0)},
        {Old, 1.03f, 30001, 30001 * std::log10(double{1.03f})},
        {Old, 1.01f, 80000, 79998 * std::log10(double{1.01f})},
        {Old, 1.01f, 100000, 99999 * std::log10(double{1.01f})},
        {Old, 2, 2000, 2000 * std::log10(2.0)},  // beyond a double
    };
    for (const auto& test : cases) {
        const std::string digits = test.form(1'000'000'000, test.val, test.step).ToNet();
        // The result may be too large for a double, so its logarithm is taken from the leading
        // digits and the length. For 1000000000 that is log10(0.1) + 10 = 9, and the start value's
        // 9 comes off below.
        const double log10 = std::log10(std::stod("0." + digits.substr(0, 15))) + static_cast<double>(digits.size());
        EXPECT_NEAR(log10 - 9, test.log10, 1e-4) << test.val << " ^ " << test.step;
    }
}

TEST_F(StatFormulasTest, TheTuningTableChoosesTheForm) {
    Formulas formulas(GAME_MODE::SCENARIO);
    // The exact power is 2 to the 11th, 2048, as the empty tables give it. The form chosen by the
    // world's tables yields 2000.
    EXPECT_EQ(formulas.calculateByLevel(1, 2, 11), 2000);
    TestTables::UseOnly({});
    EXPECT_EQ(formulas.calculateByLevel(1, 2, 11), 2048);
}

}  // namespace
