/*
 * Registers the fields of a solo mission and of the nested record with its start, characters and
 * rewards.
 */
#include "net/records/SoloMission.h"

namespace App::Net {

FIELDS_OF(SoloMission::MissionInfo, begin, characters, performancePerMin, rewardList);
FIELDS_OF(SoloMission, index, missionTableIndex, maximumCharacterParticipation, state, worldPointIndex, characterIndex,
          charBonusTableIndex, missionInfo);

}  // namespace App::Net
