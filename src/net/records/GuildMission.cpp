/*
 * Lists the serialized fields of a guild mission and its contributors.
 */
#include "net/records/GuildMission.h"

namespace App::Net {

FIELDS_OF(GuildMission::MemberInfo, uuid, contribution);
FIELDS_OF(GuildMission, index, dataIdx, curProgress, state, memberInfo);

}  // namespace App::Net
