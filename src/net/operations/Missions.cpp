/*
 * Names, in FIELDS_OF lists, the members of each solo mission request or reply that declares
 * HAS_FIELDS, so the header and these lists must be changed together.
 */
#include "net/operations/Missions.h"

namespace App::Net {

FIELDS_OF(SoloMissionStart::Req, joinCharacterIdxList, index, performancePerMin);
FIELDS_OF(SoloMissionStart::Ack, missionInfo);
FIELDS_OF(SoloMissionEnd::Req, index);
FIELDS_OF(SoloMissionEnd::Ack, rewardList, missionCoin, guildSkillPointFromMission);
FIELDS_OF(SoloMissionRenewal::Ack, newMissionList, missionResetTicket);
FIELDS_OF(SoloMissionBuyTicket::Ack, ticket, remain, serverTime, maximumBuyLimit);
FIELDS_OF(SoloMissionList::Ack, soloMissionList);

}  // namespace App::Net
