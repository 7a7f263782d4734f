/*
 * Keeps what sets the battle modes apart in one constant table and hands out a mode's row by using
 * the enumeration's value as the index. The lookup never reads a row's kind, so a check during
 * compilation compares kinds with indices: a row out of place stops the build instead of giving a
 * mode another one's rules. Changing a default in ModeRules.h reaches every row that is silent
 * about that field.
 */
#include "battle/mode/ModeRules.h"

#include <array>

namespace App::Game {
namespace {

using enum Enum::GAME_MODE;

// MINE_DEFENCE and CAVE both take these, so another name here changes the rage of both modes.
constexpr ModeRules::Charges MINE_CHARGES{"Mine_Rage_Init", "Mine_Rage_Capa", "Mine_Rage_Charge"};

// SCENARIO and PLANET get the same row but for the kind; what should hold for one of them alone
// needs a row written out.
constexpr ModeRules Road(Enum::GAME_MODE kind) {
    return {
        .kind = kind,
        .hearsDialogueOut = true,
        .monstersLeave = true,
        .leapLimit = 17.5f,
        .helperWorks = true,
        .loneHelperLoses = true,
        .fillsGauges = true,
        .standByVisits = true,
    };
}

// The rows stand in the order of the enumeration.
constexpr std::array ROWS{
    ModeRules{.kind = NONE},
    Road(SCENARIO),
    ModeRules{
        .kind = DUNGEON,
        .charges = {"Dungeon_Rage_Init", "Dungeon_Rage_Count", "Dungeon_Rage_Recover"},
    },
    ModeRules{
        .kind = PVP,
        .cameraFollows = false,
        .leftEdge = -13.85f,
        .leapLimit = 12.5f,
        .rageSounds = true,
        .charges = {"PvP_Rage_Init", "PvP_Rage_Count", "PvP_Rage_Recover"},
        .isDuel = true,
        .countsSummons = false,
    },
    ModeRules{
        .kind = RAID,
        .cameraFollows = false,
        .endsAtGoal = false,
        .countsLevels = false,
        .standByTakesBuffs = false,
        .summonsEnterLate = true,
        .charges = {"Raid_Rage_Init", "Raid_Rage_Count", "Raid_Rage_Recover"},
        .isBossFight = true,
    },
    ModeRules{.kind = GOODNIGHT},
    ModeRules{
        .kind = CAPSULEKINGDOM,
        .cameraFollows = false,
        .endsAtGoal = false,
        .countsLevels = false,
        .rageSounds = true,
        .charges = {"Kingdom_Rage_Init", "Kingdom_Rage_Count", "Kingdom_Rage_Recover"},
        .isBossFight = true,
    },
    Road(PLANET),
    ModeRules{
        .kind = MINE_DEFENCE,
        .cameraFollows = false,
        .endsAtGoal = false,
        .hasWaves = true,
        .rageSeconds = "Mine_Rage_Duration",
        .charges = MINE_CHARGES,
        .mayLackSide = true,
    },
    ModeRules{
        .kind = CAVE,
        .cameraFollows = false,
        .endsAtGoal = false,
        .runsOnTheSpot = true,
        .hasPoisonMist = true,
        .shadowAlpha = 135 / 255.0f,
        .countsLevels = false,
        .triesSkillsAlone = false,
        .charges = MINE_CHARGES,
        .wearsParts = true,
        .countsSummons = false,
        .mayLackSide = true,
    },
};

// CAVE, for example, has to be the tenth row, at index 9.
constexpr bool IsInOrder() {
    for (size_t i = 0; i < ROWS.size(); ++i)
        if (ROWS[i].kind != static_cast<Enum::GAME_MODE>(i)) return false;
    return true;
}
static_assert(IsInOrder());

}  // namespace

const ModeRules& ModeRules::Of(Enum::GAME_MODE kind) {
    // A kind beyond the last row throws std::out_of_range, and so does a negative one, which the
    // cast turns into a huge index.
    return ROWS.at(static_cast<size_t>(kind));
}

}  // namespace App::Game
