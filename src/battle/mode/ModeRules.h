#pragma once

#include <limits>

#include "core/enums/GAME_MODE.h"

namespace App::Game {

// In what each mode differs from the plain battle by a value alone: its row stands in ModeRules.cpp and names only what
// differs. What takes code is a moment of GameMode.
struct ModeRules {
    static const ModeRules& Of(Enum::GAME_MODE kind);

    Enum::GAME_MODE kind{};

    // The field and the end of its battle
    bool cameraFollows = true;
    bool endsAtGoal = true;         // a won battle is over once a character reaches the goal; else the mode says when
    bool hearsDialogueOut = false;  // and not before the dialogue is over
    bool monstersLeave = false;     // as soon as the battle is decided
    bool runsOnTheSpot = false;     // the ground passes below: units keep their places, monsters can be knocked away
    bool hasPoisonMist = false;     // the party's bars show it
    float shadowAlpha = 35 / 255.0f;
    float leftEdge = -std::numeric_limits<float>::infinity();  // who flees stops there
    float leapLimit = std::numeric_limits<float>::infinity();  // how far from the middle a leap back may end

    // The party
    bool countsLevels = true;       // else all characters fight as at level 1
    bool hasWaves = false;          // the team enters by itself, and each monster knows its wave and its gold
    bool helperWorks = false;       // it earns gold by its quest
    bool loneHelperLoses = false;   // when nobody is left whom the helper could follow, the battle is lost
    bool fillsGauges = false;       // souls, and the stage jump
    bool standByVisits = false;     // characters outside the party run in for one skill, at the helper's level
    bool standByTakesBuffs = true;  // from a skill for the whole party
    bool summonsEnterLate = false;  // from the left, with the character that called them
    bool triesSkillsAlone = true;   // who finds nobody for one skill goes on to the next, also where nobody is

    // Rage. The texts name constants.
    const char* rageSeconds = "RAGEMODE_DURATION";
    bool rageSounds = false;  // as it begins
    // Where each character rages by itself: the charges at first, the most there can be, the seconds until one comes
    // back.
    struct Charges {
        const char *first = nullptr, *most = nullptr, *seconds = nullptr;
    } charges;

    // The foes and the living
    bool isBossFight = false;   // the enemy is one boss, in a character's body
    bool isDuel = false;        // the enemies are another player's characters
    bool wearsParts = false;    // monsters are dressed from the parts table
    bool countsSummons = true;  // among the living of a side
    bool mayLackSide = false;   // a side that never had a unit counts 0, and is no error
};

}  // namespace App::Game
