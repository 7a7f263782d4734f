/*
 * Lists the members of the PvP messages and builds the request that starts a match.
 */
#include "net/operations/PvPMatches.h"

#include "core/codec/Base64.h"

namespace App::Net {

FIELDS_OF(PvPNextGetAck, isUse, uid);
FIELDS_OF(PvPGameStartAck, gameKey, ttl, account, stats, ticket, ranking);
FIELDS_OF(PvPGameStart::Req, next);
FIELDS_OF(PvPGameEnd::Req, gameKey, player, opponent, timeout);
FIELDS_OF(PvPGameEnd::Ack, pvpResult, point, pvp, diamond, boxID, buff, ranking);
FIELDS_OF(PvPTeamSet::Req, team);
FIELDS_OF(PvPTicketBuy::Req, count);
FIELDS_OF(PvPTicketBuy::Ack, ticket, remain, serverTime);

// Encodes the uid's decimal text, not its bytes: 42 becomes "42" and then NDI=.
PvPGameStart::Req::Req(int64_t uid) : ReqBase(Api), next(Base64::Encode(std::to_string(uid))) {}

}  // namespace App::Net
