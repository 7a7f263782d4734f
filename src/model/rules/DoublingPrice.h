#pragma once

#include "core/numbers/BigInteger.h"

namespace App::Net {
struct EventMap;
}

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

// The same price while an event lowers it, or 0.
int DoublingOnSale(const Net::EventMap& events, int mapId, int usual);

}  // namespace App::Data
