#pragma once

#include "core/enums/GAME_MODE.h"
#include "net/operations/Stages.h"

namespace App::Game {

// All in which the story map and the planets differ, but for the story's opening (see Scenario).
struct StageRules {
    static const StageRules STORY, PLANET;

    Enum::GAME_MODE kind;
    const char* beginApi;
    const char* endApi;
    Net::EndReportCounter& (*endCounter)();
    float forceDelay;  // seconds before a forced load

    bool followsMapRow;        // stages, line-ups, rewards and returns are those of the planet being played
    bool countsBoughtLevels;   // they count toward the stage reached while away
    bool refreshesMenuDots;    // after a begin reply
    bool candyForgetsLastEgg;  // when the box of guild candy shows
};

}  // namespace App::Game
