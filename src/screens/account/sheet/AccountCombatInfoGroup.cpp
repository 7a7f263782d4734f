/*
 * Writes the battle lines of the sheet, with titles and stats from COMBAT_LINES and the figures
 * from SheetFigures.
 */
#include "screens/account/sheet/AccountCombatInfoGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/account/sheet/SheetFigures.h"
#include "tables/Tables.h"

DESCRIBE(AccountCombatInfoGroup) {
    FIELD(labelTitle, labelStats);
}

using namespace SheetFigures;

void AccountCombatInfoGroup::SetBattleInfo() {
    for (size_t i = 0; i < std::size(COMBAT_LINES); ++i) {
        const CombatLine& line = COMBAT_LINES[i];
        // Labels and table lines are matched by position. Each list needs a label for every table
        // line, as at() throws past the end.
        labelTitle.at(i)->SetKey(line.title);
        labelStats.at(i)->SetText(line.stat == STATS::MAX_CHAR_LV
                                      ? Text::Of(Table::Const("CHAR_MAX_LEVEL") + Bonus(line.stat))
                                      : BonusText(line.stat, line.item));
    }
}
