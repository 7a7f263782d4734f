/*
 * Turns stats and weapon grades into the names, colours and number texts that are shown. Two
 * constant tables are the source; GradeInfo, StatsName and StatsUnitInfo unfold them into maps on
 * first use, and the string methods look up there what follows a number. Names and grades are kept
 * as text keys and so survive a change of language, whereas the unit map holds a translated word
 * and has to be built again. GetGainString builds on GetStatsString, so a change to the latter
 * shows in both.
 */
#include "ui/views/DisplayTables.h"

#include "engine/base/Text.h"
#include "tables/texts/UIText.h"

namespace App::UI {

using Enum::STAT_TARGET;
using Enum::STATS;

namespace {

// Colours are written as 0xRRGGBB. GradeInfo passes the members on by position, so their order has
// to match GradeItem.
struct GradeRow {
    int grade;
    uint32_t inCir, outCir, icon, gradeName, trans;
    const char* text;
};

// The grades are keys, not places in the array, as their numbers have gaps. Grades 93 to 95 repeat
// the colours and name keys of 3 to 5, while 15 and 18 share the colours of 5 and 8 but have names
// of their own.
constexpr GradeRow GRADES[] = {
    {1, 0x3C3C3C, 0x464646, 0x7B7B7B, 0x7B7B7B, 0x7B7B7B, "UI_ArmGradeName_001"},
    {2, 0x2A4900, 0x006705, 0x4EB61B, 0x4EB61B, 0x4EB61B, "UI_ArmGradeName_002"},
    {3, 0x002549, 0x0064FF, 0x0064FF, 0x0064FF, 0x0064FF, "UI_ArmGradeName_003"},
    {4, 0x490014, 0x51007C, 0x762EF0, 0x762EF0, 0x762EF0, "UI_ArmGradeName_004"},
    {5, 0x494100, 0xA62900, 0xFF6E00, 0xFF6E00, 0xFF6E00, "UI_ArmGradeName_005"},
    {6, 0x4D2B18, 0x6B0000, 0xFF0000, 0xFF0000, 0xFF0000, "UI_ArmGradeName_006"},
    {15, 0x494100, 0xA62900, 0xFF6E00, 0xFF6E00, 0xFF6E00, "UI_ArmGradeName_015"},
    {7, 0x4D2B18, 0x6B0000, 0xFF0000, 0xFF0000, 0xFF0000, "UI_ArmGradeName_007"},
    {8, 0x4F4100, 0x855B00, 0xFFCD28, 0xFFCD28, 0xB75A00, "UI_ArmGradeName_008"},
    {18, 0x4F4100, 0x855B00, 0xFFCD28, 0xFFCD28, 0xB75A00, "UI_ArmGradeName_018"},
    {93, 0x002549, 0x0064FF, 0x0064FF, 0x0064FF, 0x0064FF, "UI_ArmGradeName_003"},
    {94, 0x490014, 0x51007C, 0x762EF0, 0x762EF0, 0x762EF0, "UI_ArmGradeName_004"},
    {95, 0x494100, 0xA62900, 0xFF6E00, 0xFF6E00, 0xFF6E00, "UI_ArmGradeName_005"},
};

// The values index `textOf` in StatsUnitInfo, so a new kind needs its text at the same place
// there. PERCENT_ON_WEAPONS gives "%" in a line about a weapon and nothing in one about a
// character.
enum UnitKind { BARE, PERCENT, PERCENT_ON_WEAPONS, SECONDS, METRES_A_SECOND };

// The place of a target here is its column in StatRow::byTarget. Reordering this list would shift
// the names and units in STAT_ROWS to other targets.
constexpr STAT_TARGET TARGETS[] = {STAT_TARGET::UNIT, STAT_TARGET::GROUP, STAT_TARGET::PRICE};

// One stat with its name and unit for each target; columns left out of a row have no name and a
// bare unit.
struct StatRow {
    struct Display {
        // Null keeps the stat out of StatsName for that target, yet its unit still counts.
        const char* name = nullptr;
        UnitKind unit = BARE;
    };

    STATS stat;
    Display byTarget[std::size(TARGETS)];
};

// The columns are UNIT, GROUP and PRICE, and `{}` skips one: QUEST_TIME has a name and seconds
// under PRICE alone. MAX_CHAR_LV and MOV_SPD_OFFLINE_UP have a percent unit but no name under
// UNIT, so their values can be formatted there although StatsName has no entry for them.
constexpr StatRow STAT_ROWS[] = {
    {STATS::HP, {{"UI_StatName_001", PERCENT_ON_WEAPONS}, {"UI_StatName_016", PERCENT}}},
    {STATS::ATK, {{"UI_StatName_002", PERCENT_ON_WEAPONS}, {"UI_StatName_017", PERCENT}}},
    {STATS::DEF, {{"UI_StatName_003", PERCENT_ON_WEAPONS}, {"UI_StatName_018", PERCENT}}},
    {STATS::CRIT, {{"UI_StatName_004", PERCENT}, {"UI_StatName_019", PERCENT}}},
    {STATS::CPOW, {{"UI_StatName_005", PERCENT}, {"UI_StatName_020", PERCENT}}},
    {STATS::HIT, {{"UI_StatName_006", PERCENT}, {"UI_StatName_021", PERCENT}}},
    {STATS::DOD, {{"UI_StatName_007", PERCENT}, {"UI_StatName_022", PERCENT}}},
    {STATS::ATTDELAY, {{"UI_StatName_008", PERCENT_ON_WEAPONS}, {"UI_StatName_023", PERCENT}}},
    {STATS::MOVSPD, {{"UI_StatName_009", PERCENT_ON_WEAPONS}, {"UI_StatName_024", PERCENT}}},
    {STATS::QUEST_REWARD, {{}, {}, {"UI_StatName_010", PERCENT}}},
    {STATS::QUEST_PRICE, {{}, {}, {"UI_StatName_011", PERCENT}}},
    {STATS::HERO_PRICE, {{}, {}, {"UI_StatName_012", PERCENT}}},
    {STATS::QUEST_TIME, {{}, {}, {"UI_StatName_013", SECONDS}}},
    {STATS::REBIRTH_REWARD, {{}, {}, {"UI_StatName_014", PERCENT}}},
    {STATS::MOVSPD_NON, {{}, {}, {"UI_StatName_015", SECONDS}}},
    {STATS::LEVEL_UP, {{"UI_StatName_026"}, {"UI_StatName_027"}}},
    {STATS::CORVANE_GAUGE_UP, {{"UI_StatName_029"}}},
    {STATS::CORVANE_GAUGE_RATE, {{"UI_StatName_028", PERCENT}}},
    {STATS::CORVANE_MOVE_MIN, {{"UI_StatName_030"}}},
    {STATS::CORVANE_MOVE_MAX, {{"UI_StatName_031"}}},
    {STATS::LEVEL_DOWN, {{}, {"UI_StatName_032"}}},
    {STATS::MAX_CHAR_LV, {{nullptr, PERCENT}, {"UI_StatName_033"}}},
    {STATS::MOV_SPD_OFFLINE_UP, {{nullptr, PERCENT}, {"UI_StatName_034", PERCENT}}},
    {STATS::BASE_ATK, {{"UI_StatName_035"}}},
    {STATS::BASE_DEF, {{"UI_StatName_036"}}},
    {STATS::BASE_HP, {{"UI_StatName_037"}}},
    {STATS::EVD_CRIT, {{"UI_StatName_038", PERCENT}, {"UI_StatName_043", PERCENT}}},
    {STATS::CPOW_DEF, {{"UI_StatName_039", PERCENT}, {"UI_StatName_044", PERCENT}}},
    {STATS::PVP_ATK, {{"UI_StatName_040", PERCENT}, {"UI_StatName_045", PERCENT}}},
    {STATS::PVP_DEF, {{"UI_StatName_041", PERCENT}, {"UI_StatName_046", PERCENT}}},
    {STATS::PVP_HP, {{"UI_StatName_042", PERCENT}, {"UI_StatName_047", PERCENT}}},
    {STATS::RAID_ATK, {{"UI_StatName_048", PERCENT}, {"UI_StatName_053", PERCENT}}},
    {STATS::RAID_DEF, {{"UI_StatName_049", PERCENT}, {"UI_StatName_054", PERCENT}}},
    {STATS::RAID_HP, {{"UI_StatName_050", PERCENT}, {"UI_StatName_055", PERCENT}}},
    {STATS::OFF_LIMIT, {{}, {}, {"UI_StatName_051", PERCENT}}},
    {STATS::SLEEP_KARMA, {{}, {}, {"UI_StatName_052", PERCENT}}},
    {STATS::FEVER_STAT, {{}, {"UI_StatName_056"}}},
    {STATS::SOULGAIN_RATE, {{"UI_StatName_057", PERCENT}}},
    {STATS::SOULGAIN_UP, {{"UI_StatName_058"}}},
    {STATS::START_STAGE_MIN, {{}, {"UI_StatName_071"}}},
    {STATS::START_STAGE_MAX, {{}, {"UI_StatName_072"}}},
    {STATS::FOOD_COST_REDUCTION, {{}, {"UI_StatName_073"}}},
    {STATS::FAKE_MANA, {{}, {"UI_StatName_074"}}},
    {STATS::FATAL_MANA, {{}, {"UI_StatName_075"}}},
    {STATS::MDEF, {{"UI_StatName_003_1", PERCENT_ON_WEAPONS}, {"UI_StatName_018_1", PERCENT}}},
    {STATS::MISSION_BOX_CHANCE, {{"UI_StatName_059", PERCENT}, {"UI_StatName_060", PERCENT}}},
    {STATS::MISSION_WEAPON_CHANCE, {{"UI_StatName_061", PERCENT}, {"UI_StatName_062", PERCENT}}},
    {STATS::MISSION_STONE_CHANCE, {{"UI_StatName_063", PERCENT}, {"UI_StatName_064", PERCENT}}},
    {STATS::MISSION_BOX_TICKET_CHANCE, {{"UI_StatName_065", PERCENT}, {"UI_StatName_066", PERCENT}}},
    {STATS::MISSION_COIN_RATE_UP, {{"UI_StatName_067", PERCENT}, {"UI_StatName_068", PERCENT}}},
    {STATS::MISSION_STAT_UP, {{"UI_StatName_069"}, {"UI_StatName_070"}}},
    {STATS::POISON, {{"UI_StatName_91", PERCENT}, {"UI_StatName_95", PERCENT}}},
    {STATS::CAVE_MOVE_PER_SEC, {{}, {"UI_StatName_92", METRES_A_SECOND}}},
    {STATS::CAVE_DASH_GAIN_UP, {{}, {"UI_StatName_93", PERCENT}}},
    {STATS::CAVE_DASH_REDUCTION, {{}, {"UI_StatName_94", PERCENT}}},
};

// Splits the number into bytes and scales them to 0 to 1, with full opacity: 0x0064FF gives red 0,
// green 100 / 255, about 0.39, and blue 1. Red is not masked, so the top byte of `hex` has to be
// zero.
Color Rgb(uint32_t hex) {
    return {(hex >> 16) / 255.f, (hex >> 8 & 0xFF) / 255.f, (hex & 0xFF) / 255.f, 1};
}

}  // namespace

// An entry that is already there stays as it is, so a map has to be made afresh before a unit can
// change.
void StatsUnitMap::Set(STAT_TARGET target, STATS stats, std::string charUnit, std::string wpUnit) {
    units.try_emplace({target, stats}, StatsUnit{std::move(charUnit), std::move(wpUnit)});
}

// A pair that was never set gives an empty text, the same answer as for a stat with a bare unit.
std::string StatsUnitMap::Get(STAT_TARGET target, STATS stats, STATS_UNIT_TYPE unitType) const {
    const auto found = units.find({target, stats});
    if (found == units.end()) return {};
    if (unitType == STATS_UNIT_TYPE::CHAR) return found->second.charUnit;
    return unitType == STATS_UNIT_TYPE::WEAPON ? found->second.wpUnit : "";
}

// The place in `weekText` decides the day, not the number in the key: Sunday is first with 012,
// and Monday follows with 006.
DisplayTables::DisplayTables()
    : weekText{"UI_Dungeon_012", "UI_Dungeon_006", "UI_Dungeon_007", "UI_Dungeon_008",
               "UI_Dungeon_009", "UI_Dungeon_010", "UI_Dungeon_011"},
      dgRewardInfo{{0, "UI_Dungeon_013"},
                   {1, "UI_Dungeon_014"},
                   {2, "UI_Dungeon_015"},
                   {3, "UI_Dungeon_016"},
                   {4, "UI_Dungeon_017"}} {}

// Being empty is the sign that the map is not built yet; later calls return it unchanged.
const OrderedMap<int, GradeItem>& DisplayTables::GradeInfo() {
    if (gradeInfo.IsEmpty())
        for (const GradeRow& row : GRADES)
            gradeInfo.Add(row.grade, {Rgb(row.inCir), Rgb(row.outCir), Rgb(row.icon), Rgb(row.gradeName),
                                      Rgb(row.trans), row.text});
    return gradeInfo;
}

// Goes through the table once per target and takes the columns that have a name. HP thus gets one
// key under UNIT and another under GROUP, and none under PRICE.
const DisplayTables::StatNames& DisplayTables::StatsName() {
    if (!statsName.IsEmpty()) return statsName;
    for (size_t place = 0; place < std::size(TARGETS); ++place)
        for (const StatRow& row : STAT_ROWS)
            if (const char* name = row.byTarget[place].name) statsName[TARGETS[place]].Add(row.stat, name);
    return statsName;
}

// Its one word is taken anew when the language has changed.
const StatsUnitMap& DisplayTables::StatsUnitInfo() {
    // The stored unit of QUEST_TIME serves as the probe for the language, because its row has
    // SECONDS and so holds the word of the last build. If that row got another unit, the
    // comparison would fail and the map would be rebuilt on every call.
    const std::string seconds = Util::UIText("UI_Character_024");
    if (statsUnitInfo && statsUnitInfo->Get(STAT_TARGET::PRICE, STATS::QUEST_TIME, STATS_UNIT_TYPE::CHAR) == seconds)
        return *statsUnitInfo;

    const std::string textOf[] = {"", "%", "%", seconds, " m/s"};  // by UnitKind
    // Starts from an empty map, since Set keeps what it finds and the old word would otherwise
    // stay.
    statsUnitInfo.emplace();
    for (size_t place = 0; place < std::size(TARGETS); ++place)
        for (const StatRow& row : STAT_ROWS) {
            // Columns without a name are entered too. HP under UNIT becomes "" for a character and
            // "%" for a weapon; under GROUP it is "%" for both.
            const UnitKind unit = row.byTarget[place].unit;
            statsUnitInfo->Set(TARGETS[place], row.stat, unit == PERCENT_ON_WEAPONS ? "" : textOf[unit], textOf[unit]);
        }
    return *statsUnitInfo;
}

// With `isRateValue` the unit table is not asked, and truncation is on whatever `isTruncate` says.
// A share of 0.25 is scaled to 25 before "%" is put behind it. Other units take the unscaled value
// through ToDisplay, where `isTruncate` plays no part.
std::string DisplayTables::GetStatsString(STAT_TARGET target, STATS type, STATS_UNIT_TYPE unitType,
                                          const BigInteger& value, bool isRateValue, bool isTruncate) {
    const std::string unit = isRateValue ? "%" : StatsUnitInfo().Get(target, type, unitType);
    if (unit == "%") return (value * 100).ToPercent(isRateValue || isTruncate) + unit;
    return value.ToDisplay(true, true) + unit;
}

// Adds the unit but does not scale, so a caller passes 12.5 to get "12.5%", where GetStatsString
// would take 0.125. The last parameter has no effect.
std::string DisplayTables::GetStatsStringFloat(STAT_TARGET target, STATS type, STATS_UNIT_TYPE unitType, float value,
                                               bool /*isRateValue*/) {
    return Text::Format("{0:0.##}", value) + StatsUnitInfo().Get(target, type, unitType);
}

// The plus depends on the weapon unit: under UNIT, BASE_ATK is bare and gets one, while ATK has
// "%" and gets none.
std::string DisplayTables::GetGainString(STAT_TARGET target, STATS type, const BigInteger& value, bool isTruncate) {
    constexpr auto WEAPON = STATS_UNIT_TYPE::WEAPON;
    const std::string text = GetStatsString(target, type, WEAPON, value, false, isTruncate);
    return StatsUnitInfo().Get(target, type, WEAPON).empty() ? "+" + text : text;
}

// Below the highest level the bar is 0x379BFF, that is red 55 / 255, green 155 / 255 and full
// blue.
Color DisplayTables::WeaponProgressbarColor(bool isMaxLv) {
    return Rgb(isMaxLv ? 0x8848FE : 0x379BFF);
}

}  // namespace App::UI
