#pragma once

#include <map>
#include <string>

#include "tables/rows/CLuckyCoin.h"
#include "tables/rows/CPassive.h"

// The lucky coins that the player's party level has on a map, by CoinType.
std::map<int, TBL::Data::CLuckyCoin> LuckyCoinRows(int mapId);

// The party level from which a map has its n-th coin; 999 when it never has.
int LuckyCoinLevel(int mapId, int coinType);

// What a coin can bring: the stat's name, and by how much.
struct LuckyBoost {
    std::string name, value;
};
LuckyBoost LuckyBoostOf(const TBL::Data::CPassive& passive);
