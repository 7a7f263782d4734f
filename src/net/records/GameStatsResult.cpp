/*
 * Lists the serialized fields of the stat totals, leaving out `weapon`.
 */
#include "net/records/GameStatsResult.h"

namespace App::Game {

FIELDS_OF(GameStatsResult::Character, stats, passive);
FIELDS_OF(GameStatsResult, account, chars, shops, costume);

}  // namespace App::Game
