#include "battle/mode/ModeRules.h"

#include <array>

namespace App::Game {
namespace {

using enum Enum::GAME_MODE;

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

// In the order of the enumeration.
constexpr std::array ROWS{
    ModeRules{.kind = NONE},
    Road(SCENARIO),
    ModeRules{.kind = DUNGEON},
    ModeRules{
        .kind = PVP,
        .cameraFollows = false,
        .leftEdge = -13.85f,
        .leapLimit = 12.5f,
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
        .isBossFight = true,
    },
    ModeRules{.kind = GOODNIGHT},
    ModeRules{
        .kind = CAPSULEKINGDOM,
        .cameraFollows = false,
        .endsAtGoal = false,
        .countsLevels = false,
        .isBossFight = true,
    },
    Road(PLANET),
    ModeRules{
        .kind = MINE_DEFENCE,
        .cameraFollows = false,
        .endsAtGoal = false,
        .hasWaves = true,
        .rageSeconds = "Mine_Rage_Duration",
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
        .triesNextSkill = false,
        .wearsParts = true,
        .countsSummons = false,
        .mayLackSide = true,
    },
};

constexpr bool IsInOrder() {
    for (size_t i = 0; i < ROWS.size(); ++i)
        if (ROWS[i].kind != static_cast<Enum::GAME_MODE>(i)) return false;
    return true;
}
static_assert(IsInOrder());

}  // namespace

const ModeRules& ModeRules::Of(Enum::GAME_MODE kind) {
    return ROWS.at(static_cast<size_t>(kind));
}

}  // namespace App::Game
