/*
 * Registers the record fields of a shop item and of the reward that extends it.
 */
#include "net/records/Shop.h"

namespace App::Net {

FIELDS_OF(Shop, _i, _l, _t, _c, time);
FIELDS_OF(ShopReward, golds);

}  // namespace App::Net
