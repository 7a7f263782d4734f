/*
 * Lists the members of the guild raid messages and works out today's count of opened raids.
 */
#include "net/operations/Raids.h"

#include "core/time/CUtils.h"

namespace App::Net {

FIELDS_OF(RaidBossInfoAck, openDate, openNum, maxLv, raid, history, nowList);
FIELDS_OF(RaidBossOpen::Req, idx);
FIELDS_OF(RaidBossNow::Ack, nowList);
FIELDS_OF(RaidBossBeginAck, practice, gameKey, ttl, battle, boss, hp);
FIELDS_OF(RaidBossBegin::Req, idx, bossId, team);
FIELDS_OF(RaidBossTeam::Req, idx, boss, team);
FIELDS_OF(RaidBossEnd::Req, gameKey, boss, hp, damage);
FIELDS_OF(RaidBossEnd::Ack, point, diamond, boxID, buff, killed, bossNum);

int RaidBossInfo::Ack::RaidOpenNum() const {
    // The count belongs to the day of openDate: an openNum of 3 from yesterday gives 0 today.
    return Global::Utils().IsToday(openDate) ? openNum : 0;
}

}  // namespace App::Net
