#pragma once

#include "practice/account/Player.h"
#include "tables/rows/CLuckyCoin.h"

// The coins of a run.
namespace Practice::LuckyCoins {

// What the n-th coin can bring on the map being played, at the party's level; the empty row when there is none.
TBL::Data::CLuckyCoin RowOf(const Player& player, int coinType);

// A run begins with the first coin and without boosts.
void Deal(Player& player);

}  // namespace Practice::LuckyCoins
