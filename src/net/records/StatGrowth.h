#pragma once

#include "core/enums/STATS.h"
#include "tables/rows/CArmsLvUp.h"
#include "tables/rows/CArmsPassive.h"

// How a weapon's stats grow with its level. The weapon records and the account's totals both go by it.
namespace App::Game::StatGrowth {

// The ArmIdx of the ArmsPassive rows that belong to a battle-pet set, not to a weapon.
constexpr int SetPassiveArmIdx = 9999999;

// Attack, defence and health in all their kinds grow by a power of the level, the other stats in a line.
bool IsADH(Enum::STATS stat);

// Each transcendence step up to `grade` opens one more band of levels. A set passive needs no `lvUp`.
float GetWeaponValue(int grade, int level, TBL::Data::CArmsLvUp lvUp, TBL::Data::CArmsPassive passive);

}  // namespace App::Game::StatGrowth
