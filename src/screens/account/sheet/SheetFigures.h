#pragma once

#include <string>

#include "core/enums/SHOP_BUFF.h"
#include "core/enums/STATS.h"

// The bonuses of the whole account, as the sheet writes them.
namespace SheetFigures {

using App::Enum::SHOP_BUFF;
using App::Enum::STATS;

// The lines of its battle part; a shop's item may add to one.
struct CombatLine {
    const char* title;
    STATS stat;
    SHOP_BUFF item{};
};
inline constexpr CombatLine COMBAT_LINES[] = {
    {"UI_StatName_033", STATS::MAX_CHAR_LV},
    {"UI_StatName_017", STATS::ATK},
    {"UI_StatName_018", STATS::DEF},
    {"UI_StatName_018_1", STATS::MDEF},
    {"UI_StatName_016", STATS::HP},
    {"UI_StatName_045", STATS::PVP_ATK},
    {"UI_StatName_046", STATS::PVP_DEF},
    {"UI_StatName_047", STATS::PVP_HP},
    {"UI_StatName_053", STATS::RAID_ATK},
    {"UI_StatName_054", STATS::RAID_DEF},
    {"UI_StatName_055", STATS::RAID_HP},
    {"UI_StatName_019", STATS::CRIT},
    {"UI_StatName_020", STATS::CPOW},
    {"UI_StatName_043", STATS::EVD_CRIT},
    {"UI_StatName_044", STATS::CPOW_DEF},
    {"UI_StatName_021", STATS::HIT},
    {"UI_StatName_022", STATS::DOD},
    {"UI_StatName_023", STATS::ATTDELAY},
    {"UI_StatName_024", STATS::MOVSPD},  // the shop's share is in it already
    {"UI_StatName_032", STATS::LEVEL_DOWN, SHOP_BUFF::MON_LVL_DOWN},
    {"UI_StatName_027", STATS::LEVEL_UP, SHOP_BUFF::CHAR_LVL_UP},
};

// A stat with what the shop's item of that kind adds.
float Bonus(STATS stat, SHOP_BUFF item = {});
std::string BonusText(STATS stat, SHOP_BUFF item = {});

}  // namespace SheetFigures
