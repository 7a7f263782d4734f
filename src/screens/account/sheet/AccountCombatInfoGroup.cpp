#include "screens/account/sheet/AccountCombatInfoGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/account/sheet/SheetFigures.h"
#include "tables/Tables.h"

DESCRIBE(AccountCombatInfoGroup) {
    FIELD(labelTitle, labelStats);
}

using namespace SheetFigures;

namespace {

using enum STATS;

constexpr struct {
    const char* title;
    STATS stat;
    SHOP_BUFF item{};
} LINES[] = {
    {"UI_StatName_033", MAX_CHAR_LV},
    {"UI_StatName_017", ATK},
    {"UI_StatName_018", DEF},
    {"UI_StatName_018_1", MDEF},
    {"UI_StatName_016", HP},
    {"UI_StatName_045", PVP_ATK},
    {"UI_StatName_046", PVP_DEF},
    {"UI_StatName_047", PVP_HP},
    {"UI_StatName_053", RAID_ATK},
    {"UI_StatName_054", RAID_DEF},
    {"UI_StatName_055", RAID_HP},
    {"UI_StatName_019", CRIT},
    {"UI_StatName_020", CPOW},
    {"UI_StatName_043", EVD_CRIT},
    {"UI_StatName_044", CPOW_DEF},
    {"UI_StatName_021", HIT},
    {"UI_StatName_022", DOD},
    {"UI_StatName_023", ATTDELAY},
    {"UI_StatName_024", MOVSPD},  // the shop's share is in it already
    {"UI_StatName_032", LEVEL_DOWN, SHOP_BUFF::MON_LVL_DOWN},
    {"UI_StatName_027", LEVEL_UP, SHOP_BUFF::CHAR_LVL_UP},
};

}  // namespace

void AccountCombatInfoGroup::SetBattleInfo() {
    for (size_t i = 0; i < std::size(LINES); ++i) {
        const auto& line = LINES[i];
        labelTitle.at(i)->SetKey(line.title);
        labelStats.at(i)->SetText(line.stat == MAX_CHAR_LV ? Text::Of(Table::Const("CHAR_MAX_LEVEL") + Bonus(line.stat))
                                                           : BonusText(line.stat, line.item));
    }
}
