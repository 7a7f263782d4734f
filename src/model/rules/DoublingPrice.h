#pragma once

#include "core/numbers/BigInteger.h"

namespace App::Data {

// What doubling the karma of a return costs in diamonds.
struct DoublingPrice {
    int usual = 0;
    int onSale = 0;  // 0: no sale runs

    int Now() const { return onSale != 0 ? onSale : usual; }
};

// For a return from that map that brings so much karma undoubled.
DoublingPrice PriceOfDoubling(const BigInteger& karma, int mapId);

}  // namespace App::Data
