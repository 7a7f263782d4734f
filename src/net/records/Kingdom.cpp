/*
 * Lists the serialized fields of the tower state and its capsules.
 */
#include "net/records/Kingdom.h"

namespace App::Net {

FIELDS_OF(KingdomReward, weaponIdx, main);
FIELDS_OF(Kingdom, idx, joins, rewards, endTime);

}  // namespace App::Net
