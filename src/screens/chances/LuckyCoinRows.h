#pragma once

#include <map>

#include "tables/rows/CLuckyCoin.h"

// The lucky coins that the player's party level has on a map, by CoinType.
std::map<int, TBL::Data::CLuckyCoin> LuckyCoinRows(int mapId);
