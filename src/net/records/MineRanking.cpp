/*
 * Lists the serialized fields of the mine ranking: the reply, its lines and their details.
 */
#include "net/records/MineRanking.h"

namespace App::Net {

FIELDS_OF(MineRanking::Context, nick, sealId, idx, partyLv, playTime, guildName, emblem, playList, holdList);
FIELDS_OF(MineRanking, ranking, score, context);
FIELDS_OF(MineRankingAck, entryCount, ranker);

}  // namespace App::Net
