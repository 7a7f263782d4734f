/*
 * Works out hit and dodge rates in two steps: the base with its growth, then the buffs if there
 * are any.
 */
#include "battle/mode/Accuracy.h"

#include "battle/units/BuffList.h"
#include "model/units/Unit.h"

namespace App::Game::Accuracy {

using Enum::STATS;

namespace {

float Grown(const Data::Unit& unit, float base, STATS kind, float growth) {
    if (unit.Group == Enum::UNIT_GROUP::PLAYER) return base + unit.GameStats().Get(kind);
    // With a start level of 10 and a growth of 0.5, level 14 adds 4 * 0.5 = 2. Below the start
    // level the difference is cut to 0, so the base is never lowered.
    return base + static_cast<float>(std::max(unit.Level() - unit.Desc->HIT_inc_start_Lv, 0)) * growth;
}

// No list at all counts as an empty one, so a caller may pass null.
bool HasAny(const BuffList* buffs) {
    return buffs && !buffs->IsEmpty();
}

}  // namespace

float Hit(const Data::Unit& unit, const BuffList* buffs) {
    return Hit(Grown(unit, unit.Desc->HIT, STATS::HIT, unit.Desc->HIT_inc), buffs);
}

float Hit(float rate, const BuffList* buffs) {
    rate = std::max(rate, 0.0f);
    return HasAny(buffs) ? buffs->ApplyBuff_FLOAT(STATS::HIT, rate) : rate;
}

float Dodge(const Data::Unit& unit, const BuffList* buffs) {
    const float rate = Grown(unit, unit.Desc->DOD, STATS::DOD, unit.Desc->DOD_inc);
    return HasAny(buffs) ? buffs->ApplyBuff(BigInteger(rate), STATS::DOD).ToFloat() : std::max(rate, 0.0f);
}

}  // namespace App::Game::Accuracy
