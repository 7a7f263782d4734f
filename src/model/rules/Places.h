#pragma once

#include "net/operations/Caves.h"
#include "net/operations/MineDefence.h"

// What the replies about the state of the special places change in the account.
namespace App::Data {

// The places to fight that open one after the other, in that order.
enum class SpecialPlace { DUNGEON, TOWER, DUELS, MINE, CAVES };

// Open, and nobody has played there yet.
bool IsNew(SpecialPlace place);

// The party level from which the mine gives red and blue karma, too.
inline constexpr int MINE_KARMA_LEVEL = 60;

// What the next run finds in its slots: the capsules of one that was left before its first wave was held.
std::vector<Ref<Net::MineItem>> CapsulesLeft(const Ref<Net::MineData>& run);

void Take(const Net::MineWaveGet::Ack& ack);
// A run that has begun as it was sent.
void Take(const Ref<Net::MineData>& begun, const Net::MineIn::Ack& ack);
void Take(const Net::MineObtainItem::Ack& ack);
void Take(const Net::MineCharacterRevival::Ack& ack);
void Take(const Net::MineReward::Ack& ack);
void Take(const Net::MineRewardByTicket::Ack& ack);
void Take(const Net::MineRankingGet::Ack& ack);
void Take(const Net::MinRankingReward::Ack& ack);

void Take(const Net::CaveGetData::Ack& ack);

}  // namespace App::Data
