#pragma once

#include "modes/stage/StageMode.h"

namespace App::Game {

// Whichever planet is being played.
class Planet : public StageMode {
public:
    Planet() : StageMode(StageRules::PLANET) {}
};

}  // namespace App::Game
