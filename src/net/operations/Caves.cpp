/*
 * Names the fields of the cave requests and replies, one line for each type that declares
 * HAS_FIELDS. A member added to such a type has to be added to its line as well. Types without
 * members of their own, such as CaveGetData::Req, have no line.
 */
#include "net/operations/Caves.h"

namespace App::Net {

FIELDS_OF(CaveGetData::Ack, caveInfo, record, caveBanCharacter, rankingReward);
FIELDS_OF(Caveinit::Req, data);
FIELDS_OF(Caveinit::Ack, caveInfo);
FIELDS_OF(CaveSaveData::Req, data);
FIELDS_OF(CaveGetRewards::Req, data);
FIELDS_OF(CaveGetRewards::Ack, rewardList, remainTicket, isUseStoneBonusBooster);
FIELDS_OF(CaveBuyBooster::Req, Idx, isDiamond);
FIELDS_OF(CaveBuyBooster::Ack, booster, isDiamond, remainDiamond);
FIELDS_OF(CaveBuyGoods::Req, Idx, distance);
FIELDS_OF(CaveBuyGoods::Ack, shopBuyList, remainDiamond, rewardList);
FIELDS_OF(CaveReDrawLuckyCoin::Req, isDiamond, luckyCoinToss);
FIELDS_OF(CaveReDrawLuckyCoin::Ack, remainDiamond, luckyCoinAdCount);
FIELDS_OF(CaveRankingGet::Ack, current, previous);
FIELDS_OF(CaveRankingReward::Ack, rewardList);

}  // namespace App::Net
