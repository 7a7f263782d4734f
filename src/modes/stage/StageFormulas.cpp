/*
 * Works out the fighting values of units from their table row, their stats, the stage's handicaps
 * in pDesc and a running rage. HP, attack and defence share Grow, while the other values each
 * apply their own handicap and then their own limits. The order of those limits matters: a floor
 * applied last wins over handicap and cap. Nothing is cached, so a change of stage or rage shows
 * at the next call.
 */
#include "modes/stage/StageFormulas.h"

#include "battle/mode/Accuracy.h"
#include "battle/units/BuffList.h"
#include "engine/base/Numbers.h"
#include "model/units/Unit.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::STATS;
using Enum::UNIT_GROUP;

namespace {

constexpr int WARP_SKILL = 4;  // its SeqNo

bool IsPlayer(const Data::Unit& unit) {
    return unit.Group == UNIT_GROUP::PLAYER;
}

bool HasAny(const BuffList* buffs) {
    return buffs && !buffs->IsEmpty();
}

float Stat(const Data::Unit& unit, STATS kind) {
    return unit.GameStats().Get(kind);
}

// The floor wins over a cap below it.
float CapThenFloor(float value, const char* capKey, float floor) {
    // With a value of 12, a cap of 8 and a floor of 10 the result is 10.
    return std::max(std::min(value, Table::Const(capKey)), floor);
}

}  // namespace

// Grade, share and rage count for players only; other units grow from the flat value alone. With
// flat 100, a grade factor of 3 and a share of 1, a player starts from 100 * 3 * 2 = 600. At level
// 5 in a rage of 50 levels, 5 + 50 - 1 = 54 levels of growth are passed on; level 1 without rage
// passes 0.
BigInteger StageFormulas::Grow(const Data::Unit& unit, float flat, float share, float growth, int level, int grade) {
    BigInteger value(flat);
    if (IsPlayer(unit)) {
        value = value * BigInteger(unit.GetGradeParam(grade)) * BigInteger(share + 1);
        if (remainRageTime > 0) level += rageModeLevelUp;
    }
    return calculateByLevel(value, growth, static_cast<float>(level - 1), false);
}

// BASE_HP is added before the multipliers and so grows with them, also for monsters. HP is the
// share, which Grow ignores for anyone but a player. atk and Def follow the same pattern.
BigInteger StageFormulas::maxHp(const Data::Unit& unit, int level, int grade) {
    const UnitDesc& desc = *unit.Desc;
    return Grow(unit, desc.HP + Stat(unit, STATS::BASE_HP), Stat(unit, STATS::HP), desc.HP_inc, level, grade);
}

BigInteger StageFormulas::atk(const Data::Unit& unit, int level, int grade) {
    const UnitDesc& desc = *unit.Desc;
    return Grow(unit, desc.ATK + Stat(unit, STATS::BASE_ATK), Stat(unit, STATS::ATK), desc.ATT_inc, level, grade);
}

BigInteger StageFormulas::Def(const Data::Unit& unit, int level, int grade) {
    const UnitDesc& desc = *unit.Desc;
    return Grow(unit, desc.DEF + Stat(unit, STATS::BASE_DEF), Stat(unit, STATS::DEF), desc.DEF_inc, level, grade);
}

float StageFormulas::crit(const Data::Unit& unit, int option) {
    const float handicap = option == 0 && IsPlayer(unit) ? pDesc.DecCRIT() : 0;
    // The handicap can take away what was gained but not the unit's own table value: 30 less 25
    // gives 5, which a table value of 10 lifts to 10. CPOW has 0 as its floor instead.
    return std::max(GameMode::crit(unit, 0) - handicap, unit.Desc->CRIT);
}

float StageFormulas::CPOW(const Data::Unit& unit, int option, const BuffList* buffs) {
    const float handicap = option == 0 && IsPlayer(unit) ? pDesc.DecCPOW() : 0;
    return std::max(GameMode::CPOW(unit, option, buffs) - handicap, 0.0f);
}

float StageFormulas::DOD(const Data::Unit& unit, const BuffList* buffs) {
    return Accuracy::Dodge(unit, buffs);
}

float StageFormulas::ATTDELAY(const Data::Unit& unit, const BuffList*, int option) {
    const UnitDesc& desc = *unit.Desc;
    if (!IsPlayer(unit)) return desc.ATTDELAY;
    // The pace divides the delay, so a higher one means faster attacks. A delay of 1.2 at pace 1.5
    // becomes 0.8, or 1.0 if Max_ATTDELAY is 1.0. A pace below 1 cannot slow the unit past its
    // table delay. Zero is caught before the division.
    const float pace = Stat(unit, STATS::ATTDELAY) + 1 - (option == 0 ? pDesc.DecATTDELAY() : 0);
    if (pace == 0) return desc.ATTDELAY;
    return std::min(std::max(desc.ATTDELAY / pace, desc.Max_ATTDELAY), desc.ATTDELAY);
}

float StageFormulas::MOVSPD(const Data::Unit& unit, const BuffList* buffs, int) {
    const UnitDesc& desc = *unit.Desc;
    float speed = desc.MOVSPD;
    // The handicap applies here whatever option the caller passes.
    if (IsPlayer(unit) || unit.Group == UNIT_GROUP::HELPER || unit.Group == UNIT_GROUP::BATTLE_PET)
        speed *= Stat(unit, STATS::MOVSPD) + 1 - pDesc.DecMOVSPD();
    if (IsPlayer(unit)) speed = std::min(speed, desc.Max_MOVSPD);
    // Buffs come after the cap, so they can lift a player above Max_MOVSPD. The last line keeps
    // slowing effects from going below the table speed.
    if (HasAny(buffs)) speed = buffs->ApplyBuff(BigInteger(speed), STATS::MOVSPD).ToFloat();
    return std::max(speed, desc.MOVSPD);
}

float StageFormulas::CorvayneRate(const Data::Unit& unit, bool bPanelty) {
    const float bonus = Stat(unit, STATS::CORVANE_GAUGE_RATE);
    const Ref<Data::CActive> skill = unit.Active.GetOr(WARP_SKILL);
    if (!skill) return unit.InActive.At(WARP_SKILL).Parameter(0) + bonus;

    const float base = skill->Desc.Parameter(0);
    const float rate = base + skill->Desc.ValueLevel() * static_cast<float>(skill->Level()) + bonus;
    // With base 10, 2 per level at level 5 and a bonus of 3 the rate is 23. A penalty of 20 would
    // leave 3, so the base of 10 holds.
    return std::max(rate - (bPanelty ? pDesc.GRASSRatePenalty() : 0), base);
}

int StageFormulas::CorvayneGauage(const Data::Unit& unit, float pVal, bool bPanelty) {
    const float bonus = Stat(unit, STATS::CORVANE_GAUGE_UP);
    const Ref<Data::CActive> skill = unit.Active.GetOr(WARP_SKILL);
    if (!skill) return ToInt(unit.InActive.At(WARP_SKILL).Parameter(1) + bonus);

    const float base = skill->Desc.Parameter(1);
    float gauge = std::max(base - static_cast<float>(bPanelty ? pDesc.GRASSPenalty() : 0) + bonus, base);
    // Only a pVal above 1 scales the gauge: 1.5 with a constant of 2 gives 0.5 * 2 + 1, which
    // doubles it. The cap comes after this and can therefore cut the scaled value.
    if (pVal > 1) gauge *= (pVal - 1) * Table::Const("GrassValueOverRate") + 1;
    if (bPanelty) gauge = std::min(gauge, Table::Const("GrassValueMax"));
    return CeilToInt(gauge);
}

float StageFormulas::SoulGainRate(const Data::Unit& unit, bool is_penalty) {
    const float base = Table::Const("Soul_GetRate_Default");
    const float rate = base + Stat(unit, STATS::SOULGAIN_RATE);
    // Cap and floor belong to the penalty case; without it the rate is returned unlimited.
    return is_penalty ? CapThenFloor(rate - pDesc.SOULRatePenalty(), "Soul_GetRate_Max", base) : rate;
}

int StageFormulas::SoulGain(const Data::Unit& unit, bool is_penalty, bool is_display) {
    const float base = Table::Const("Soul_GetSoul_Default");
    float souls = base + Stat(unit, STATS::SOULGAIN_UP);
    if (is_penalty) souls = CapThenFloor(souls - static_cast<float>(pDesc.SOULPenalty()), "Soul_GetSoul_Max", base);
    // The stage's souls are split among its monsters after the limits, so one share may lie below
    // the base. Rounding up turns 10 souls over 4 monsters into 3 each. A count of 0 skips the
    // division.
    if (!is_display && npcNum >= 1) souls /= static_cast<float>(npcNum);
    return CeilToInt(souls);
}

int StageFormulas::Mana(float stat, bool is_penalty) const {
    if (is_penalty) stat -= static_cast<float>(pDesc.MANAPenalty());
    // The default is a floor even without a penalty, unlike in the soul formulas.
    return CeilToInt(std::max(stat, Table::Const("Stat_Mana_Default")));
}

int StageFormulas::FakeMana(const Data::Unit& unit, bool is_penalty, bool) {
    return Mana(Stat(unit, STATS::FAKE_MANA), is_penalty);
}

int StageFormulas::FatalMana(const Data::Unit& unit, bool is_penalty, bool) {
    return Mana(Stat(unit, STATS::FATAL_MANA), is_penalty);
}

}  // namespace App::Game
