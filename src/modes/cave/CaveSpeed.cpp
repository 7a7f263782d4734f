/*
 * Turns a unit's ordinary speed into its speed in the cave, on a logarithmic scale. The longer Of
 * leaves the limit to its caller, while the shorter one works without buffs and applies it itself.
 */
#include "modes/cave/CaveSpeed.h"

#include <cmath>

#include "battle/units/BuffList.h"
#include "model/caves/Caves.h"
#include "model/units/Unit.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::STATS;

namespace {

// Two decimals; halves go toward zero.
float Rounded(float value) {
    // 0.125 becomes 12.5, then 12, and gives 0.12; -0.125 gives -0.12.
    const double hundredfold = value * 100.0;
    return static_cast<float>((value < 0 ? std::floor(hundredfold + 0.5) : std::ceil(hundredfold - 0.5)) / 100);
}

}  // namespace

CaveSpeed::CaveSpeed()
    : limit(Table::Const("Cave_Limit_Speed")),
      logBase(Table::Const("Cave_Spd_Key")),
      least(Table::Const("Cave_Spd_Min")),
      boots(Table::Const("Cave_BoosterJetpack")) {}

float CaveSpeed::Of(const Data::Unit& unit, float moveSpeed, const BuffList* buffs) const {
    // A speed of 8 with a base of 2 gives 3. The speed must be above zero.
    const double steps = std::log(static_cast<double>(moveSpeed)) / std::log(static_cast<double>(logBase));
    float speed = Rounded(static_cast<float>(steps)) + least + unit.GameStats().Get(STATS::CAVE_MOVE_PER_SEC);
    if (buffs) speed = buffs->ApplyBuff_FLOAT(STATS::CAVE_MOVE_PER_SEC, speed);
    // Added after the buffs, which therefore don't scale it.
    return Data::HasCaveBooster(Enum::CAVE_BOOSTER::SPEED) ? speed + boots : speed;
}

float CaveSpeed::Of(const Data::Unit& unit) const {
    const float base = unit.Desc->MOVSPD;
    // A tenth of the base is the least, which keeps the logarithm's argument positive even when
    // the stat is -1 or lower.
    const float moveSpeed = std::max(base * (1 + unit.GameStats().Get(STATS::MOVSPD)), base * 0.1f);
    return std::min(Of(unit, moveSpeed, nullptr), limit);
}

}  // namespace App::Game
