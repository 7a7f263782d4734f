#pragma once

#include "engine/base/Event.h"
#include "tables/rows/CArmsShop.h"

// Buying a row of ArmsShop: the same for every card and popup that sells one.
namespace BoxPurchase {

int PriceOf(const TBL::Data::CArmsShop& row);
// Its limit is reached: of today, of the running fair, or of the guild.
bool IsSoldOut(const TBL::Data::CArmsShop& row);

// `bought` runs once the account has it all and the box is being opened. Of a refusal the player is told.
void Buy(const TBL::Data::CArmsShop& row, const Action& bought = {});
// After a purchase, all that shows weapons, prices or the coins of a fair is drawn anew.
void RefreshScreens(const TBL::Data::CArmsShop& row);

}  // namespace BoxPurchase
