/*
 * Works out a unit's fighting stats for the mine. For units of the player group, HP, ATK, DEF and
 * MDEF go through Grown, which takes the level from battleUnitList and ignores the level argument.
 * Units of other groups get the GameMode formulas with the level they were called with. Dodge and
 * movement speed do not depend on a level here, so they treat both sides alike.
 */
#include "battle/mode/Accuracy.h"
#include "battle/units/BuffList.h"
#include "battle/units/GameUnit.h"
#include "model/units/NPC.h"
#include "modes/mine/MineDefence.h"
#include "tables/Tables.h"

// In the mine a character grows by the levels of the run alone.
namespace App::Game {

using Enum::STATS;

namespace {

bool IsPlayers(const Data::Unit& unit) {
    return unit.Group == Enum::UNIT_GROUP::PLAYER;
}

// A summon has the level of whoever called it, also when they have fallen.
int CharacterOf(const Data::Unit& unit) {
    const auto* summon = dynamic_cast<const Data::NPC*>(&unit);
    return summon && summon->ParentData() ? summon->ParentData()->Idx() : unit.Idx();
}

}  // namespace

int MineDefence::RunLevel(const Data::Unit& unit) const {
    // Level 1 is the answer for a character outside the team, so such a unit gets no growth steps.
    const auto member = std::ranges::find(battleUnitList, CharacterOf(unit), &BattleUnit::charIdx);
    return member == battleUnitList.end() ? 1 : member->level;
}

BigInteger MineDefence::Grown(const Data::Unit& unit, float flat, float share, int grade) const {
    // The share comes as a fraction on top of the whole: 0.25 gives a factor of 1.25, and 0 leaves
    // the flat value as it is.
    const BigInteger value = BigInteger(flat) * BigInteger(unit.GetGradeParam(grade)) * BigInteger(share + 1);
    // Growth counts the steps above level 1, so a fresh character passes 0 and one at level 8
    // passes 7.
    return const_cast<MineDefence*>(this)->calculateByLevel(value, Table::Const("Mine_CharEnhStatRatio"),
                                                            static_cast<float>(RunLevel(unit) - 1));
}

BigInteger MineDefence::maxHp(const Data::Unit& unit, int level, int grade) {
    const Net::Stats& stats = unit.GameStats();
    return IsPlayers(unit) ? Grown(unit, unit.Desc->HP + stats[STATS::BASE_HP], stats[STATS::HP], grade)
                           : GameMode::maxHp(unit, level, grade);
}

BigInteger MineDefence::atk(const Data::Unit& unit, int level, int grade) {
    const Net::Stats& stats = unit.GameStats();
    return IsPlayers(unit) ? Grown(unit, unit.Desc->ATK + stats[STATS::BASE_ATK], stats[STATS::ATK], grade)
                           : GameMode::atk(unit, level, grade);
}

BigInteger MineDefence::Def(const Data::Unit& unit, int level, int grade) {
    const Net::Stats& stats = unit.GameStats();
    return IsPlayers(unit) ? Grown(unit, unit.Desc->DEF + stats[STATS::BASE_DEF], stats[STATS::DEF], grade)
                           : GameMode::Def(unit, level, grade);
}

// What screens show. In a fight it grows as everywhere, by the character's own level.
BigInteger MineDefence::MDEF(const Data::Unit& unit, int level, int grade) {
    const Net::Stats& stats = unit.GameStats();
    return IsPlayers(unit) ? Grown(unit, unit.Desc->MDEF + stats[STATS::BASE_DEF], stats[STATS::MDEF], grade)
                           : GameMode::MDEF(unit, level, grade);
}

float MineDefence::DOD(const Data::Unit& unit, const BuffList* buffs) {
    return Accuracy::Dodge(unit, buffs);
}

float MineDefence::MOVSPD(const Data::Unit& unit, const BuffList* buffs, int) {
    const UnitDesc& desc = *unit.Desc;
    // The MOVSPD stat is a share too: a base of 3 with a stat of 0.5 gives 4.5 before buffs.
    float speed = desc.MOVSPD * (unit.GameStats()[STATS::MOVSPD] + 1);
    if (buffs && !buffs->IsEmpty()) speed = buffs->ApplyBuff(BigInteger(speed), STATS::MOVSPD).ToFloat();
    // Buffs are applied before the limits, so they cannot break them. With a base of 3 and a
    // Max_MOVSPD of 4, a buffed 10 is cut to 8 and a slowed 0.1 is raised to 0.3.
    return std::max(std::min(speed, 2 * desc.Max_MOVSPD), 0.1f * desc.MOVSPD);
}

}  // namespace App::Game
