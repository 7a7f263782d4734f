/*
 * Lists the fields carried when a sleep is queried, begun and settled; SleepGet's request has
 * none.
 */
#include "net/operations/Sleeping.h"

namespace App::Net {

FIELDS_OF(SleepGet::Ack, maxLv, rewards);
FIELDS_OF(SleepBegin::Req, bImmediate, mapID);
FIELDS_OF(SleepBegin::Ack, sleep, remain);
FIELDS_OF(SleepEnd::Req, useBonusCount, bTicket);
FIELDS_OF(SleepEnd::Ack, sleep, reborn, stageNo, karma, accum, remainTicket, remain, ticket, box, candy, iaps, mapID,
          map);

}  // namespace App::Net
