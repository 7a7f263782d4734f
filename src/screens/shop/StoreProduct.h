#pragma once

#include <string>

#include "tables/rows/CBilling.h"

// What the store knows of a product for real money.
namespace StoreProduct {

// Without the store's list text and number are "unKnown".
struct Price {
    std::string currency;                               // its code
    std::string text = "unKnown", sign, number = text;  // as the store writes it, and its two parts
};
Price PriceOf(const TBL::Data::CBilling& product);

// Tells a player to log in to the store, if its list is missing.
void CheckStore();

}  // namespace StoreProduct
