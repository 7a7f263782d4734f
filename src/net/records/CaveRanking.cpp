/*
 * Lists the JSON fields of the cave ranking, from the whole list down to each entry's context.
 */
#include "net/records/CaveRanking.h"

namespace App::Net {

FIELDS_OF(CaveRanking::Context, nick, sealId, partyLv, guildName, emblem, distance, playTime, pcList);
FIELDS_OF(CaveRanking, ranking, score, context);
FIELDS_OF(CaveRankingAck, entryCount, ranker);

}  // namespace App::Net
