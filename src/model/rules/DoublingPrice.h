#pragma once

#include <utility>

#include "core/enums/SHOP_EVENT.h"
#include "core/numbers/BigInteger.h"

namespace App::Data {

// What doubling the karma of a return costs in diamonds.
struct DoublingPrice {
    int usual = 0;
    int onSale = 0;  // 0: no sale runs

    int Now() const { return onSale != 0 ? onSale : usual; }
    bool operator==(const DoublingPrice&) const = default;
};

// For a return from that map that brings so much karma undoubled.
DoublingPrice PriceOfDoubling(const BigInteger& karma, int mapId);

// The kind and the item of the sales that lower it on that map.
std::pair<Enum::SHOP_EVENT, int> SaleOfDoubling(int mapId);

}  // namespace App::Data
