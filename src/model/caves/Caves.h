#pragma once

#include "core/enums/CAVE_BOOSTER.h"
#include "net/operations/Caves.h"

// What the replies about a cave run change in the account. (Take of CaveGetData: model/rules/Places.h)
namespace App::Data {

bool HasCaveBooster(Enum::CAVE_BOOSTER booster);

// A run is over, after whole metres and seconds. True when nobody of this account came farther.
bool NoteCaveRun(int distance, int playTime);

void Take(const Net::Caveinit::Ack& ack);
void Take(const Net::CaveGetRewards::Ack& ack);
void Take(const Net::CaveBuyBooster::Ack& ack);
void Take(const Net::CaveBuyGoods::Ack& ack);
void Take(const Net::CaveReDrawLuckyCoin::Ack& ack);
void Take(const Net::CaveRankingGet::Ack& ack);
void Take(const Net::CaveRankingReward::Ack& ack);

}  // namespace App::Data
