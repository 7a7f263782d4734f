/*
 * Lists the members of the rank and profile messages.
 */
#include "net/operations/Rankings.h"

namespace App::Net {

FIELDS_OF(RankDataGet::Req, rankType);
FIELDS_OF(RankDataGet::BaseAck, ranking);
// Names only what PvPAck adds; its inherited ranking is in BaseAck's list.
FIELDS_OF(RankDataGet::PvPAck, league, group);
FIELDS_OF(RankDataGet::Ranking, ranking);
FIELDS_OF(RankDataGet::CandyAck, candy, zone, global);
FIELDS_OF(RankDataGet::KingdomAck, stageNo, level);
FIELDS_OF(RankDataGet::StageRankInfo, mapID, ranking, maxStage, rebornCount, zoneID);
// MapStageAck is no heir of BaseAck, so it has no ranking of its own; each StageRankInfo holds
// one.
FIELDS_OF(RankDataGet::MapStageAck, stageRankInfoList);
FIELDS_OF(UserSummary::info, Reborn, MaxLv);
FIELDS_OF(UserSummary::Req, nick);
FIELDS_OF(UserSummary::Ack, nick, partyLv, sealId, assets, lastAccess, stats, infobyMap, caveRecord);

}  // namespace App::Net
