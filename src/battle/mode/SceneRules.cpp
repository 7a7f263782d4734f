/*
 * Looks a scene's name up in a small constant table and answers with a shared empty row where no
 * name fits, so that callers get a reference they can read without a check.
 */
#include "battle/mode/SceneRules.h"

#include <algorithm>

namespace App::Game {

const SceneRules& SceneRules::Of(std::string_view scene) {
    using enum Enum::UI_PANEL;
    // Static, because the caller gets a reference into the table, which has to outlive the call. A
    // row that names one panel in above leaves the second place at zero.
    static constexpr SceneRules ROWS[] = {
        {.scene = "Scenario", .isStage = true, .showsWallet = true},
        {.scene = "Planet", .isStage = true, .showsWallet = true},
        {.scene = "Map", .screen = MAP_SELECTION_PANEL, .above = {MAP_CLEAN_UP_PANEL}, .showsWallet = true},
        {.scene = "DungeonJoin", .screen = DUNGEON_JOIN_PANEL, .above = {DUNGEON_PARTY_SELECT_PANEL}},
        {.scene = "Dungeon", .screen = DUNGEON_MAIN_PANEL, .above = {DUNGEON_CLEAR_PANEL, DUNGEON_CLEAR_CHAIN_PANEL}},
        {.scene = "PvP", .screen = PVP_MAIN_PANEL, .above = {PVP_RESULT_PANEL}, .isArena = true},
        {.scene = "Raid", .screen = RAID_MAIN_PANEL, .above = {RAID_RESULT_PANEL}, .isArena = true},
        {.scene = "CapsuleKingdom", .screen = CK_MAIN_PANEL, .above = {CK_RESULT_PANEL}, .isArena = true},
        {.scene = "MineDefence",
         .screen = MINE_DEFENCE_MAIN_PANEL,
         .above = {MINE_DEFENCE_RESULT_PANEL},
         .isArena = true},
        {.scene = "Cave", .screen = CAVE_MAIN_PANEL, .above = {CAVE_RESULT_PANEL}, .isArena = true},
        {.scene = "Goodnight",
         .screen = GOODNIGHT_PANEL,
         .above = {GOODNIGHT_INFO_PANEL, GOODNIGHT_OUT_PANEL},
         .backOffersQuit = true,
         .showsWallet = true},
    };
    static constexpr SceneRules NO_ROW;

    // Whole names are compared, and case counts: Dungeon does not find DungeonJoin, and dungeon
    // finds nothing.
    const auto row = std::ranges::find(ROWS, scene, &SceneRules::scene);
    return row == std::end(ROWS) ? NO_ROW : *row;
}

}  // namespace App::Game
