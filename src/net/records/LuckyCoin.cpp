/*
 * Lists the serialized fields of the coins and chosen boosts.
 */
#include "net/records/LuckyCoin.h"

namespace App::Net {

FIELDS_OF(LuckyCoin, coins, passiveIdList);

}  // namespace App::Net
