/*
 * Names the fields of the dungeon requests and replies, from beginning and clearing to rewards,
 * resets and tickets.
 */
#include "net/operations/Dungeons.h"

namespace App::Net {

FIELDS_OF(DungeonBegin::Req::BuffTime, time, ttl, coolTime);
FIELDS_OF(DungeonBegin::Req, idx, stageNo, level, joins, buffs);
FIELDS_OF(DungeonBegin::Ack, gameKey);
// Carries a `gameKey` like the one in the reply to DungeonBegin, which ties the two operations
// together.
FIELDS_OF(DungeonClear::Req, gameKey, idx, clear, bPerfect, next, rage);
FIELDS_OF(DungeonClear::Ack, item, boxID, arm, count);
FIELDS_OF(DungeonOpen::Req, idx, joins);
FIELDS_OF(DungeonOpen::Ack, dungeon, ticket);
FIELDS_OF(DungeonLevelUp::Req, continueCnt);
FIELDS_OF(DungeonRewardGet::Req, idx);
FIELDS_OF(DungeonRewardGet::Ack, dungeon, rewards);
FIELDS_OF(DungeonResetReward::Req, idx, locks);
// Both reset replies bring `remain`, but this one comes with rewards and that of DungeonReset with
// the dungeon.
FIELDS_OF(DungeonResetReward::Ack, remain, rewards);
FIELDS_OF(DungeonReset::Req, idx);
FIELDS_OF(DungeonReset::Ack, remain, dungeon);
FIELDS_OF(DungeonTicketBuy::Req, count);
FIELDS_OF(DungeonTicketBuy::Ack, ticket, remain, serverTime, maximumBuyLimit);

}  // namespace App::Net
