/*
 * Lists the members of the kingdom messages; the begin reply has its list under KingdomBeginAck,
 * since KingdomBegin::Ack is only an alias of it.
 */
#include "net/operations/Kingdoms.h"

namespace App::Net {

FIELDS_OF(KingdomGet::Ack, kingdom, seasonEndDatetime);
FIELDS_OF(KingdomBeginAck, gameKey);
FIELDS_OF(KingdomBegin::Req, idx, joins);
FIELDS_OF(KingdomClear::Req, gameKey);
FIELDS_OF(KingdomClear::Ack, kingdom, rewards);
FIELDS_OF(KingdomReset::Req, useAds);
FIELDS_OF(KingdomReset::Ack, next, dungeonTicket, limitCount);
FIELDS_OF(KingdomRetry::Req, gameKey, idx);
FIELDS_OF(KingdomRetry::Ack, dungeonTicket);

}  // namespace App::Net
