/*
 * Lists the serialized fields of a raid, its members' parts and its fights in progress.
 */
#include "net/records/RaidBoss.h"

namespace App::Net {

FIELDS_OF(RaidBoss::Join, uuid, boss, lastJoin, damage, joins, standBy, damageDetail, joinRaidNum);
FIELDS_OF(RaidBoss::Battle, bossId, nick, ttl);
FIELDS_OF(RaidBoss, grade, state, openDate, opener, boss, joins);

}  // namespace App::Net
