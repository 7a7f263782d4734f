#pragma once

#include "net/operations/Dungeons.h"

namespace TBL::Data {
class CDungeonData;
}

// The rules of the dungeons, and what the replies about them change in the account.
namespace App::Data {

// The states of a record in which a run is paid for and not over: on its way, or with a chain's rewards to take.
inline constexpr int DUNGEON_UNDER_WAY = 1, DUNGEON_TO_CLAIM = 4;
bool IsUnderWay(const Net::Dungeon& dungeon);
// Whether entering at that depth goes on with such a run. At another one a new run takes its place, for a new key.
bool GoesOn(const Net::Dungeon& dungeon, int level);

// Each band of depths adds so much for each of its levels.
int DungeonMonsterLevel(const TBL::Data::CDungeonData& row, int level);
// How many of its weapon a way gives at that depth.
int DungeonArmCount(const TBL::Data::CDungeonData& row, int level);

void Take(const Net::DungeonClear::Ack& ack);
// A run has been paid for.
void Take(const Net::DungeonOpen::Ack& ack);
void Take(const Net::DungeonReset::Ack& ack);
void Take(const Net::DungeonRewardGet::Ack& ack);
void Take(int dungeon, const Net::DungeonResetReward::Ack& ack);

}  // namespace App::Data
