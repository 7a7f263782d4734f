/*
 * Adds up a passive's value over the level bands that the grade has opened, by a power or in a
 * line.
 */
#include "net/records/StatGrowth.h"

namespace App::Game::StatGrowth {

bool IsADH(Enum::STATS stat) {
    using enum Enum::STATS;
    constexpr std::array kinds{ATK, DEF, HP, MDEF, PVP_ATK, PVP_DEF, PVP_HP, RAID_ATK, RAID_DEF, RAID_HP};
    return std::ranges::find(kinds, stat) != kinds.end();
}

float GetWeaponValue(int grade, int level, TBL::Data::CArmsLvUp lvUp, TBL::Data::CArmsPassive passive) {
    if (passive.ArmIdx() == SetPassiveArmIdx) return passive.BaseValue(0);

    const bool byPower = IsADH(static_cast<Enum::STATS>(passive.Type()));
    float sum = 0;
    int previousCap = 0;
    for (int band = 0; band <= grade && band < lvUp.LvCapLength(); ++band) {
        // With caps 10 and 20, level 15 puts 10 levels in band 0 and 5 in band 1. Level 8 gives
        // band 1 -2, so that band adds just its base value.
        const int levels = std::min(level, lvUp.LvCap(band)) - previousCap;
        previousCap = lvUp.LvCap(band);
        // A power stat skips the base in band 0, since its power term already equals BaseValue(0)
        // at level 1.
        if (!byPower || band > 0) sum += passive.BaseValue(band);
        if (levels < 1) continue;
        if (byPower)
            sum += passive.BaseValue(0) * std::pow(static_cast<float>(levels), lvUp.ADHPar(band));
        else
            sum += passive.UpgradeValue(band) * static_cast<float>(band == 0 ? levels - 1 : levels);
    }
    return sum;
}

}  // namespace App::Game::StatGrowth
