/*
 * Lists the members of the reborn messages. The three replies share members such as karma, season
 * and mapTicket, but each has its own list, so a change to a shared one must be repeated.
 */
#include "net/operations/Returns.h"

namespace App::Net {

FIELDS_OF(GameRebornAck, remain, karma, accumTotal, accumMap, ticket, stageNo, stageReward, season, level, pvp, reborn,
          karma10xBuffItem, mapTicket);
FIELDS_OF(GameReborn::Req, reward, reborn, bDouble, bTicket, price);
FIELDS_OF(MapGameRebornAck, remain, karma, accumTotal, accumMap, ticket, season, pvp, gold, reborn, karma10xBuffItem,
          mapTicket);
FIELDS_OF(MapGameRebornImmediately::Req, reborn, reward, joins, playCount, offlineMaxStage);
FIELDS_OF(MapGameRebornImmediatelyAck, karma, accumTotal, accumMap, season, pvp, gold, reborn, rewardList, candyList,
          boxCount, mapTicket);

}  // namespace App::Net
