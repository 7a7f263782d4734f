#pragma once

#include <string>

#include "engine/base/Event.h"
#include "tables/rows/CBilling.h"

// What the store knows of a product for real money.
namespace StoreProduct {

// Without the store's list text and number are "unKnown".
struct Price {
    std::string currency;                               // its code
    std::string text = "unKnown", sign, number = text;  // as the store writes it, and its two parts
};
Price PriceOf(const TBL::Data::CBilling& product);

// Without the store's list: asks for it anew, and then draws the prices, or tells the player to log in to the store.
void CheckStore(const Action& redraw);

}  // namespace StoreProduct
