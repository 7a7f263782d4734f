#pragma once

#include <string>

#include "tables/rows/CBilling.h"

// What the store and the purchase history know of a product for real money.
namespace StoreProduct {

// The price as the store writes it, its sign and its number apart. Without the store's list the number is "unKnown".
struct Price {
    std::string currency;  // its code
    std::string sign, number = "unKnown";
};
Price PriceOf(const TBL::Data::CBilling& product);

// Paid, but not delivered yet.
bool IsPaid(const TBL::Data::CBilling& product);

}  // namespace StoreProduct
