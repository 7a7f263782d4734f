#pragma once

#include "engine/base/Geometry.h"

namespace App::Unit {
class GameUnit;
}

// Units that fight hand to hand all stop at one spot. They are drawn side by side there; the rules know nothing of it.
namespace App::Game {
class GameMode;

namespace Spread {
void Step(const GameMode& mode, float seconds);

// A narrow picture would cut whoever trots far behind the party in two.
void KeepInSight(const Unit::GameUnit& follower, float seconds);

// Between a won stage and the next the rules stand still: the party is drawn running on, out of the picture, and then
// back at its places.
void RunOn(GameMode& mode, float seconds);
void Return(const GameMode& mode);

// How far from its position a unit is drawn.
Vec3 Of(const Unit::GameUnit& unit);
}  // namespace Spread
}  // namespace App::Game
