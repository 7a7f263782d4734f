#pragma once

#include "core/numbers/BigInteger.h"

// What a return pays. The server checks the amount, so every rounding counts.
namespace App::Game::ReturnKarma {

// The karma of a return from a cleared stage of a map, before all bonuses.
double Base(int mapId, int stage);
// The same with the weapons that the player keeps for returns.
BigInteger WithBonus(double base, bool isDoubled);

}  // namespace App::Game::ReturnKarma
