/*
 * Lists the members of the guild messages declared with HAS_FIELDS in the header. Messages that
 * carry nothing of their own, such as the request to leave or the plain acknowledgements, have no
 * list.
 */
#include "net/operations/Guilds.h"

namespace App::Net {

FIELDS_OF(GuildList::Item, gid, name, emblem, joinType, countryCode, minLv, joinNum, points);
FIELDS_OF(GuildList::Req, name, zoneId, pageNo);
FIELDS_OF(GuildList::Ack, iList);
FIELDS_OF(GuildGet::Req, version);
FIELDS_OF(GuildGet::Ack, guild, uuid, version, bReward, mimicGid, impeach);
FIELDS_OF(GuildSummary::Req, gid);
FIELDS_OF(GuildSummary::Ack, guild);
FIELDS_OF(GuildOpen::Req, name, joinType, minLv, emblem, notice);
FIELDS_OF(GuildOpen::Ack, remain);
// A fresh request has no emblem, no notice and -1 in both numbers, so setting only minLv to 10
// leaves the other three settings as they are.
FIELDS_OF(GuildInfoEdit::Req, emblem, notice, joinType, minLv);
FIELDS_OF(GuildJoin::Req, gid);
FIELDS_OF(GuildJoin::Ack, grade);
FIELDS_OF(GuildMemEdit::Req, grade, uuid);
FIELDS_OF(GuildVote::Req, idx, value);
FIELDS_OF(GuildInfoGet::Ack, grade, boss, openDate, openNum, golds);
FIELDS_OF(GuildMemNotify::Ack, gid, grade);
FIELDS_OF(GuildMimicCandy::Ack, candy, join, season);
FIELDS_OF(GuildMimicJoins::Req, idx);
FIELDS_OF(GuildMimicJoins::Ack, count);
FIELDS_OF(GuildMimicReward::Req, idx);
FIELDS_OF(GuildMimicReward::Ack, gains, remain, bestCandyRecord);
FIELDS_OF(GuildGoldenBell::Req, idx, asset);
FIELDS_OF(GuildGoldenBell::Ack, remain, bell, candyList);
FIELDS_OF(OreChallengeSet::Req, goalIndex);
FIELDS_OF(OreChallengeSet::Ack, remain, oreChallenge);
FIELDS_OF(GuildBoxReward::Ack, rewards);
FIELDS_OF(GuildArmDonation::Req, armIdx, count);
FIELDS_OF(GuildArmDonation::Ack, donation, remain, date, stone);
FIELDS_OF(GuildGoldGet::Ack, golds);
FIELDS_OF(GuildShopInfo::Ack::Item, idx, count);
FIELDS_OF(GuildShopInfo::Ack, shops);
FIELDS_OF(GuildShopBuy::Req, idx);
// golds is an Asset here, but a plain number in GuildInfoGet::Ack and GuildGoldGet::Ack.
FIELDS_OF(GuildShopBuy::Ack, golds, dayLimit);
FIELDS_OF(GuildContribution::Req, prevIdx, type);
// A member whose entry holds 3 and 5 has contributed 8.
FIELDS_OF(GuildContribution::Ack, season, data);
FIELDS_OF(GuildMissionList::Ack, guildMissionList, newMissionList);

}  // namespace App::Net
