/*
 * Lists the serialized fields of the top lists. Each reply is registered apart from its line type,
 * and the reuse time is registered once, on the common base.
 */
#include "net/records/RankTopList.h"

namespace App::Net {

FIELDS_OF(RankTopList::BaseAck, ttl);
FIELDS_OF(RankTopList::PvPAck::Summary, ranking, nick, level, stageRank, sealId, guildName, guildEmblem, points, win,
          lose, tie);
FIELDS_OF(RankTopList::PvPAck, ranker, mine);
FIELDS_OF(RankTopList::CandyUserAck::Summary, ranking, nick, level, stageRank, sealId, guildName, guildEmblem, candy);
FIELDS_OF(RankTopList::CandyUserAck, ranker, mine, candy);
FIELDS_OF(RankTopList::CandyGuildAck::Summary, ranking, gid, guildName, guildEmblem, joinNum, candy);
FIELDS_OF(RankTopList::CandyGuildAck, ranker, mine, candy);
// These lines carry `maxLv` and `dailyReborn` where the candy lists carry candy.
FIELDS_OF(RankTopList::DailyStageAck::Summary, ranking, nick, sealId, level, guildName, guildEmblem, maxLv,
          dailyReborn);
FIELDS_OF(RankTopList::DailyStageAck, ranker);
FIELDS_OF(RankTopList::KingdomAck::Summary, ranking, stageNo, nick, level, karma, guildName, guildEmblem);
// Like the daily stage list, this one has only its lines, without `mine`.
FIELDS_OF(RankTopList::KingdomAck, ranker);

}  // namespace App::Net
