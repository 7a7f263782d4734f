/*
 * Writes a hero's stat as text, holding walking speed and attack delay at the limits in the
 * character table.
 */
#include "screens/heroes/HeroStats.h"

#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

std::string HeroStats::Text(int hero, App::Enum::STATS stat, const BigInteger& value) {
    using enum App::Enum::STATS;
    const auto row = Table::Reader().Character[hero];
    // Speed is capped from above, delay from below. If MaxATTDELAY were 0.5, a delay of 0.3 would
    // show 0.5 with the note.
    const bool isFastest = stat == MOVSPD && value.ToFloat() >= row.MaxMOVSPD();
    const bool isQuickest = stat == ATTDELAY && value.ToFloat() <= row.MaxATTDELAY();
    const BigInteger shown = isFastest ? row.MaxMOVSPD() : isQuickest ? row.MaxATTDELAY() : value;
    const std::string text =
        Global::UI::Data().GetStatsString(App::Enum::STAT_TARGET::UNIT, stat, App::UI::STATS_UNIT_TYPE::CHAR, shown);
    return isFastest || isQuickest ? text + "(" + Util::UIText("UI_ETC_067") + ")" : text;
}
