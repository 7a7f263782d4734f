/*
 * Works out a unit's battle stats from its table row, its own bonuses, its grade and level, and
 * the buffs on it. Life, attack and both defences go through Grown and calculateByLevel, which
 * multiply a base by a power of the levels above the first; the critical and speed rates do not
 * depend on the level. Those four come in two forms: one takes level and grade from the caller and
 * knows no buffs, the other asks GetLevel for the level in battle and puts the buffs on the grown
 * value.
 */
#include "battle/mode/StatFormulas.h"

#include "battle/mode/Accuracy.h"
#include "battle/units/BuffList.h"
#include "engine/base/Numbers.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::STATS;
using Enum::UNIT_GROUP;

namespace {

// Helpers and battle pets have groups of their own and do not count here, so they get neither the
// grade factor nor the share in Grown.
bool IsPlayers(const Data::Unit& unit) {
    return unit.Group == UNIT_GROUP::PLAYER;
}

float Stat(const Data::Unit& unit, STATS kind) {
    return unit.GameStats().Get(kind);
}

// Any level below 1 stands for the unit's own; GradeOr does the same for grades.
int LevelOr(const Data::Unit& unit, int level) {
    return level < 1 ? unit.Level() : level;
}

int GradeOr(const Data::Unit& unit, int grade) {
    return grade < 1 ? unit.Grade() : grade;
}

// No list and an empty list mean the same: the value passes unchanged, and a rate is spared the
// way through BigInteger and back.
bool HasAny(const BuffList* buffs) {
    return buffs && !buffs->IsEmpty();
}

BigInteger Buffed(const BuffList* buffs, STATS kind, const BigInteger& value) {
    return HasAny(buffs) ? buffs->ApplyBuff(value, kind, false) : value;
}

float BuffedRate(const BuffList* buffs, STATS kind, float value) {
    return HasAny(buffs) ? buffs->ApplyBuff(BigInteger(value), kind, false).ToFloat() : value;
}

// What a summon of the player's gains from the level of the skill that called it.
float SummonFactor(const Data::Unit& unit) {
    // Whoever is no NPC, or was called by no skill, keeps the factor 1. A ValueLevel of 0.05 at
    // skill level 10 gives 1.5.
    const auto* npc = dynamic_cast<const Data::NPC*>(&unit);
    if (!npc || !npc->ActiveSkill) return 1;
    return 1 + npc->ActiveSkill->Desc.ValueLevel() * static_cast<float>(npc->ActiveSkill->Level());
}

}  // namespace

int StatFormulas::GetLevel(const Data::Unit& unit, const BuffList* buffs) const {
    // The helper's level takes the place of the unit's own before any bonus is added.
    const int level = unit.IsStandBy && rules.standByVisits ? HelperLevel(unit.Level()) : unit.Level();
    if (!IsPlayers(unit)) return level;

    const int bonus = ToInt(Stat(unit, STATS::LEVEL_UP));
    const int bought = ToInt(Global::Data::User().ShopBuff().Get(Enum::SHOP_BUFF::CHAR_LVL_UP));
    // Buffs work on the bonus from the stats alone; levels from the shop are added afterwards,
    // untouched by them.
    return level + (buffs ? buffs->ApplyBuff_INT(STATS::LEVEL_UP, bonus) : bonus) + bought;
}

// For the player's units a flat 100, a grade factor of 2 and a share of 0.5 make 300 at level 1;
// with a growth of 1.1, level 3 brings about 363. For others grade and share are ignored, and only
// the flat value grows.
BigInteger StatFormulas::Grown(const Data::Unit& unit, float flat, float share, float growth, int level, int grade) {
    BigInteger value(flat);
    if (IsPlayers(unit)) {
        value = value * BigInteger(unit.GetGradeParam(grade)) * BigInteger(1 + share);
        // Level 1 leaves zero steps of growth. Foes keep their levels even in such a mode.
        if (!rules.countsLevels) level = 1;
    }
    return calculateByLevel(value, growth, static_cast<float>(level - 1));
}

BigInteger StatFormulas::maxHp(const Data::Unit& unit, int level, int grade) {
    return Grown(unit, unit.Desc->HP + Stat(unit, STATS::BASE_HP), Stat(unit, STATS::HP), unit.Desc->HP_inc, level,
                 grade);
}

BigInteger StatFormulas::atk(const Data::Unit& unit, int level, int grade) {
    return Grown(unit, unit.Desc->ATK + Stat(unit, STATS::BASE_ATK), Stat(unit, STATS::ATK), unit.Desc->ATT_inc, level,
                 grade);
}

BigInteger StatFormulas::Def(const Data::Unit& unit, int level, int grade) {
    return Grown(unit, unit.Desc->DEF + Stat(unit, STATS::BASE_DEF), Stat(unit, STATS::DEF), unit.Desc->DEF_inc, level,
                 grade);
}

BigInteger StatFormulas::Mdef(const Data::Unit& unit, int level, int grade) {
    // BASE_DEF and DEF_inc serve both defences, so a change to either moves DEF and MDEF together.
    return Grown(unit, unit.Desc->MDEF + Stat(unit, STATS::BASE_DEF), Stat(unit, STATS::MDEF), unit.Desc->DEF_inc,
                 level, grade);
}

float StatFormulas::crit(const Data::Unit& unit, int) {
    return unit.Desc->CRIT + Stat(unit, STATS::CRIT);
}

float StatFormulas::evd_crit(const Data::Unit& unit, int) {
    return Stat(unit, STATS::EVD_CRIT);
}

BigInteger StatFormulas::MaxHP(const Data::Unit& unit, int level, int grade) {
    return maxHp(unit, LevelOr(unit, level), GradeOr(unit, grade));
}

BigInteger StatFormulas::ATK(const Data::Unit& unit, int level, int grade) {
    return atk(unit, LevelOr(unit, level), GradeOr(unit, grade));
}

BigInteger StatFormulas::DEF(const Data::Unit& unit, int level, int grade) {
    return Def(unit, LevelOr(unit, level), GradeOr(unit, grade));
}

BigInteger StatFormulas::MDEF(const Data::Unit& unit, int level, int grade) {
    return Mdef(unit, LevelOr(unit, level), GradeOr(unit, grade));
}

float StatFormulas::CRIT(const Data::Unit& unit, int option) {
    return crit(unit, option);
}

float StatFormulas::EVD_CRIT(const Data::Unit& unit, int option) {
    return evd_crit(unit, option);
}

BigInteger StatFormulas::MaxOffHP(const Data::Unit& unit) {
    // Counts the level bonus from the stats, but no shop levels, no buffs and no helper's level,
    // unlike the form with buffs.
    return maxHp(unit, unit.Level() + ToInt(Stat(unit, STATS::LEVEL_UP)), unit.Grade());
}

BigInteger StatFormulas::MaxHP(const Data::Unit& unit, const BuffList* buffs) {
    // Buffs enter twice: through the level in GetLevel, and then on the grown value.
    return Buffed(buffs, STATS::HP, maxHp(unit, GetLevel(unit, buffs), unit.Grade()));
}

BigInteger StatFormulas::ATK(const Data::Unit& unit, const BuffList* buffs) {
    const BigInteger value = Buffed(buffs, STATS::ATK, atk(unit, GetLevel(unit, buffs), unit.Grade()));
    const bool isSummon = IsPlayers(unit) && unit.GENERIC == Enum::UNIT_GENERIC::NPC_UNIT;
    // The factor comes after the buffs and so multiplies what they added, too.
    return isSummon ? value * BigInteger(SummonFactor(unit)) : value;
}

BigInteger StatFormulas::DEF(const Data::Unit& unit, const BuffList* buffs) {
    return Buffed(buffs, STATS::DEF, Def(unit, GetLevel(unit, buffs), unit.Grade()));
}

BigInteger StatFormulas::MDEF(const Data::Unit& unit, const BuffList* buffs) {
    return Buffed(buffs, STATS::MDEF, Mdef(unit, GetLevel(unit, buffs), unit.Grade()));
}

float StatFormulas::CRIT(const Data::Unit& unit, const BuffList* buffs, float evd) {
    // The evasion is taken off after the buffs, so they do not scale it, and the result may fall
    // below 0.
    return BuffedRate(buffs, STATS::CRIT, crit(unit, 0)) - evd;
}

float StatFormulas::EVD_CRIT(const Data::Unit& unit, const BuffList* buffs) {
    return BuffedRate(buffs, STATS::EVD_CRIT, evd_crit(unit, 0));
}

float StatFormulas::CPOW(const Data::Unit& unit, int, const BuffList* buffs) {
    return BuffedRate(buffs, STATS::CPOW, unit.Desc->CPOW + Stat(unit, STATS::CPOW));
}

float StatFormulas::CPOW_DEF(const Data::Unit& unit, int, const BuffList* buffs) {
    return BuffedRate(buffs, STATS::CPOW_DEF, Stat(unit, STATS::CPOW_DEF));
}

float StatFormulas::CPOW_DEF(const Data::Unit& unit, const BuffList* buffs) {
    return StatFormulas::CPOW_DEF(unit, 0, buffs);
}

float StatFormulas::HIT(const Data::Unit& unit, const BuffList* buffs) {
    return Accuracy::Hit(unit, buffs);
}

float StatFormulas::DOD(const Data::Unit& unit, const BuffList* buffs) {
    return BuffedRate(buffs, STATS::DOD, unit.Desc->DOD + Stat(unit, STATS::DOD));
}

float StatFormulas::ATTDELAY(const Data::Unit& unit, const BuffList* buffs, int) {
    float delay = unit.Desc->ATTDELAY;
    // A bonus shortens the delay, but not below Max_ATTDELAY: 2 with a bonus of 1 gives 1, or 1.2
    // where that is the limit. In a duel the enemies get this as well.
    if (IsPlayers(unit) || rules.isDuel)
        delay = std::max(delay / (1 + Stat(unit, STATS::ATTDELAY)), unit.Desc->Max_ATTDELAY);
    // Buffs follow the limit, which therefore does not bound them.
    return BuffedRate(buffs, STATS::ATTDELAY, delay);
}

float StatFormulas::MOVSPD(const Data::Unit& unit, const BuffList* buffs, int) {
    float speed = unit.Desc->MOVSPD;
    if (IsPlayers(unit) || rules.isDuel || unit.Group == UNIT_GROUP::HELPER || unit.Group == UNIT_GROUP::BATTLE_PET)
        speed *= 1 + Stat(unit, STATS::MOVSPD);
    // Here the limit comes last: however strong a slowing buff, a tenth of the table's speed
    // remains, 0.3 of 3.
    return std::max(BuffedRate(buffs, STATS::MOVSPD, speed), 0.1f * unit.Desc->MOVSPD);
}

int StatFormulas::IMMUNE(const BuffList* buffs) {
    return buffs ? buffs->ApplyBuffImmune() : BuffList::NO_IMMUNE;
}

std::vector<int> StatFormulas::IMMUNES(const BuffList* buffs) {
    return buffs ? buffs->ApplyBuffImmunes().value_or(std::vector<int>()) : std::vector<int>();
}

BigInteger StatFormulas::calculateByLevel(const BigInteger& base, float val, float step, bool) {
    // Written this way so that NaN also counts as no growth, like 0 and negative values.
    if (!(val > 0)) return base;
    // Without the constant in the tables the old form is used.
    const bool isNew = ToInt(Table::ConstOr("Calc_Formula_ADH", 0)) == 1;
    return isNew ? GetCalculatedByLevelValueNew(base, val, step) : GetCalculatedByLevelValueOld(base, val, step);
}

// The leading digits from a power below a thousand, and then whole thousands.
BigInteger StatFormulas::GetCalculatedByLevelValueNew(const BigInteger& base, float val, float step) {
    if (!(val > 0)) return base;
    // The number of levels that multiply a value by a thousand. A growth of 10 needs three, so 7
    // levels become 10 to the first power and two thousands. Below 1 the number is negative, and
    // so are the thousands; at exactly 1 it is infinite, and the power stays 1.
    const double levelsForThousand = std::log(1000.0) / std::log(static_cast<double>(val));
    int thousands = step == 0 ? 0 : ToInt(step / levelsForThousand);
    const double rest = step == 0 ? 0 : std::fmod(static_cast<double>(step), levelsForThousand);

    // Fractions are dropped before the thousands come, so they do not reappear as digits further
    // up.
    BigInteger value = (base * BigInteger(std::pow(static_cast<double>(val), rest))).Floor();
    // Six thousands at once, 10 to the 18th, which still fits a 64-bit integer; this saves
    // multiplications at high levels.
    for (; thousands >= 6 && !value.IsZero(); thousands -= 6) value *= BigInteger(1'000'000'000'000'000'000);
    for (; thousands > 0 && !value.IsZero(); --thousands) value *= BigInteger(1000);
    // Shrinking values are floored at each step, and the loop ends once nothing is left.
    for (; thousands < 0 && !value.IsZero(); ++thousands) value = (value / BigInteger(1000)).Floor();
    return value;
}

// Many levels are split into equal factors, so that each fits a double; where one still does not, the new form serves.
BigInteger StatFormulas::GetCalculatedByLevelValueOld(const BigInteger& base, float val, float step) {
    const auto power = [val](float levels) { return std::pow(static_cast<double>(val), static_cast<double>(levels)); };
    const int parts = step < 20000 ? 1 : step < 80000 ? 2 : RoundToInt(step / 30000);
    const float each = parts == 1 ? step : std::floor(step / static_cast<float>(parts));
    // With two parts the second takes the odd level: 30001 splits into 15000 and 15001. The larger
    // one decides whether a double is enough.
    const float largest = parts == 2 ? step - each : each;
    // A growth of 1.1 over 7500 levels, for example, is beyond a double, and an infinite factor
    // must not reach BigInteger.
    if (!std::isfinite(power(largest))) return GetCalculatedByLevelValueNew(base, val, step);

    const BigInteger factor(power(each));
    if (parts == 2) return base * (factor * BigInteger(power(largest)));
    BigInteger value = base;
    for (int i = 0; i < parts; ++i) value *= factor;
    return value;
}

}  // namespace App::Game
