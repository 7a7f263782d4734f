#pragma once

#include "tables/rows/CShop.h"

namespace Util {

// The way to bed, in the shop; the empty row when the tables have none.
TBL::Data::CShop GetShopItem();

}  // namespace Util
