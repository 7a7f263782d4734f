/*
 * Holds the two fixed sets of rules by which the same stage code plays either the story or a
 * planet, each with its own server calls.
 */
#include "modes/stage/StageRules.h"

namespace App::Game {

// Without followsMapRow, rewards come from GetReward and the line-up from design 1.
const StageRules StageRules::STORY{
    .kind = Enum::GAME_MODE::SCENARIO,
    .beginApi = Net::ScenarioBegin::Req::Api,
    .endApi = Net::ScenarioEnd::Req::Api,
    .endCounter = &Net::ScenarioEnd::Counter,
    .forceDelay = 2,
    .followsMapRow = false,
    .countsBoughtLevels = true,
    .refreshesMenuDots = true,
    .candyForgetsLastEgg = false,
};

// Here the map's own row names the level design, and rewards come from GetPlanetReward.
const StageRules StageRules::PLANET{
    .kind = Enum::GAME_MODE::PLANET,
    .beginApi = Net::MapBegin::Req::Api,
    .endApi = Net::MapEnd::Req::Api,
    .endCounter = &Net::MapEnd::Counter,
    .forceDelay = 1,
    .followsMapRow = true,
    .countsBoughtLevels = false,
    .refreshesMenuDots = false,
    .candyForgetsLastEgg = true,
};

}  // namespace App::Game
