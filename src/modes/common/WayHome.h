#pragma once

#include <string>

namespace App::Game {

// For a fight whose request was refused: back to the stage, once the player has read why. A lost answer needs no word:
// the account comes anew, and the stage with it.
void GoHomeBecause(const std::string& result);

}  // namespace App::Game
