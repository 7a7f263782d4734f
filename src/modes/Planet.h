#pragma once

#include "modes/stage/StageMode.h"

namespace App::Game {

// The planet that is being played.
class Planet : public StageMode {
public:
    Planet() : StageMode(StageRules::PLANET) {}
};

}  // namespace App::Game
