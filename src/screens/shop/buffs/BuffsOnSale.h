#pragma once

#include <vector>

#include "tables/rows/CBilling.h"
#include "tables/rows/CShop.h"

// What the shop's page of buffs lists for this player now.
namespace BuffsOnSale {

// The buffs on sale, in their order.
std::vector<TBL::Data::CShop> Rows();
// The party may go to bed: it is awake, old enough, and on a road that has inns.
bool SetGoodnightNotice();

// The products that lift all lanterns to one level, as far as they are on sale, and the id of the first or -1.
std::vector<TBL::Data::CBilling> GetPenguinSerise();
int ShowEPenguinPackage();

}  // namespace BuffsOnSale
