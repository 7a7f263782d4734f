#pragma once

#include <optional>

#include "core/time/LocalTime.h"
#include "tables/rows/CBilling.h"

// What stands between a player and a purchase with real money.
namespace Util {

// A list shows a product for which these four say yes; some lists also ask CheckPrecedBuy.
bool IsForSale(const TBL::Data::CBilling& product);

// Paid, but not delivered yet.
bool IsPaid(const TBL::Data::CBilling& product);

// The end of a package that lasts for a time, while it runs.
std::optional<LocalTime> RunsUntil(const TBL::Data::CBilling& product);
std::string DayText(LocalTime day);

// Whether its window and its purchase limit allow it. What is paid but not delivered stays, to be collected.
bool CheckSalePeriod(const TBL::Data::CBilling& product);
// Diamonds whose allowance for this month is used up. They keep their place, to say when they can be had again.
bool ComesBackNextMonth(const TBL::Data::CBilling& product);
// Whether it fits what the player owns and has reached, and where the player lives.
bool CheckSaleCondition(const TBL::Data::CBilling& product);
// Whether earlier purchases of its kind still allow this one.
bool CheckHistoryBuy(const TBL::Data::CBilling& product);
inline bool CheckBoughtItem(const TBL::Data::CBilling& product) {
    return CheckHistoryBuy(product);
}
// Of a series that is sold one member at a time, only the running one while there is one.
bool CheckUnionBuy(const TBL::Data::CBilling& product);

// False while the series that comes before it still has something for this player.
bool CheckPrecedBuy(const TBL::Data::CBilling& product);
inline bool CheckPackageBuy(const TBL::Data::CBilling&) {
    return true;
}

// Whether the player has this hero, helper or pet.
bool HasUnit(int unit);
// Whether the player has come far enough to hire this hero or pet.
bool MayHire(int unit);
// When a hero joins, or that the shop has him now.
std::string HowToMeet(int hero);

// In the money of the player's country; "Unknown" when no price is set.
std::string GetGoodsCountryPrice(int productId);

}  // namespace Util
