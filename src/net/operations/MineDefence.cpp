/*
 * Lists the members of the mine messages. The run travels as one MineData: MineIn, MineWaveSave,
 * MineUseItem and MineObtainItem send it, and MineWaveGet brings the stored one back.
 */
#include "net/operations/MineDefence.h"

namespace App::Net {

FIELDS_OF(MineWaveGet::Ack, revival, life, data, rankingReward);
FIELDS_OF(MineIn::Req, data);
FIELDS_OF(MineIn::Ack, revival, life);
FIELDS_OF(MineWaveSave::Req, idx, data);
FIELDS_OF(MineUseItem::Req, adCapsuleIdx, data);
FIELDS_OF(MineUseItem::Ack, life, revival);
FIELDS_OF(MineObtainItem::Req, useDiamond, data);
FIELDS_OF(MineObtainItem::Ack, remainDia);
FIELDS_OF(MineUseLife::Ack, life);
FIELDS_OF(MineCharacterRevival::Ack, revival, remainTicket);
FIELDS_OF(MineReward::Req, idx);
FIELDS_OF(MineReward::Ack, rewardList, remainTicket);
FIELDS_OF(MineRewardByTicket::Req, idx);
// Holds the same two members as MineReward::Ack, listed in the other order.
FIELDS_OF(MineRewardByTicket::Ack, remainTicket, rewardList);
FIELDS_OF(MineRankingGet::Ack, current, previous);
FIELDS_OF(MinRankingReward::Ack, rewardList);

}  // namespace App::Net
