#pragma once

#include "core/enums/STATS.h"
#include "core/numbers/BigInteger.h"

namespace App {
class BuffList;
}
namespace App::Data {
class Unit;
}
namespace App::Game {
class GameMode;
}

namespace App::Unit {

// What a skill or buff adds that counts on one of the unit's stats: the present value of the stat, scaled. The battle
// and the texts of the skills both go by it. `buffs` may be null.
BigInteger BonusStat(Game::GameMode& mode, const App::Data::Unit& unit, const BuffList* buffs, float ratio,
                     Enum::STATS stat);

}  // namespace App::Unit
