/*
 * Fills one row of a stat list with a name and a value. The longer forms look up both texts and
 * end in the plain one, and the party form first chooses the target.
 */
#include "screens/heroes/StatLine.h"

#include "engine/draw/Label.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

DESCRIBE(StatLine) {
    FIELD(LBStatName, LBStatValue);
}

void StatLine::Set(const std::string& name, const std::string& value) {
    LBStatName->SetText(name);
    LBStatValue->SetText(value);
}

void StatLine::Set(STAT_TARGET target, STATS stat, float value, STATS_UNIT_TYPE unit) {
    App::UI::Data& data = Global::UI::Data();
    // The stat must have a name under this target, so callers have to pick a target that knows it.
    Set(Util::UIText(data.StatsName().At(target).At(stat)), data.GetStatsString(target, stat, unit, BigInteger(value)));
}

void StatLine::SetForParty(STATS stat, float value) {
    // A stat missing from GROUP is taken as a PRICE stat.
    const bool isOfFighters = Global::UI::Data().StatsName().At(STAT_TARGET::GROUP).Contains(stat);
    Set(isOfFighters ? STAT_TARGET::GROUP : STAT_TARGET::PRICE, stat, value);
}

// The array is static, so the span stays valid after the return.
std::span<const App::Enum::STATS> StatLine::ForParty() {
    using enum STATS;
    // clang-format off
    static constexpr STATS STATS_IN_ORDER[] = {
        ATK, DEF, MDEF, HP, PVP_ATK, PVP_DEF, PVP_HP, RAID_ATK, RAID_DEF, RAID_HP, CRIT, CPOW, EVD_CRIT, CPOW_DEF, HIT,
        DOD, ATTDELAY, MOVSPD, LEVEL_UP, LEVEL_DOWN, MAX_CHAR_LV, MOV_SPD_OFFLINE_UP, QUEST_REWARD, QUEST_PRICE,
        HERO_PRICE, QUEST_TIME, REBIRTH_REWARD, OFF_LIMIT, SLEEP_KARMA, MISSION_BOX_CHANCE, MISSION_WEAPON_CHANCE,
        MISSION_STONE_CHANCE, MISSION_BOX_TICKET_CHANCE, MISSION_COIN_RATE_UP, MISSION_STAT_UP};
    // clang-format on
    return STATS_IN_ORDER;
}
