#pragma once

#include "practice/account/Player.h"
#include "tables/rows/CLuckyCoin.h"

// The coins of a run.
namespace Practice::LuckyCoins {

// What the n-th coin can bring on the map being played, at the party's level; the empty row when there is none.
TBL::Data::CLuckyCoin RowOf(const Player& player, int coinType);

// The boost that lies there until it is chosen, also in a later run, since it may be paid for; a page of a player's
// notebook.
struct Toss {
    static constexpr const char* PAGE = "toss";
    int boost = 0;
    int retries = 0;
    HAS_FIELDS;
};

// A run begins with the first coin and without boosts.
void Deal(Player& player);

}  // namespace Practice::LuckyCoins
