#pragma once

#include <cstdint>

#include "core/json/Record.h"

namespace App::Net {

// One weapon on offer at a reduced price, a limited number of times.
struct HotDeal : Core::Record {
    int _i = 0;
    int _w = 0;
    int _c = 0;      // purchases allowed
    int _b = 0;      // purchases made
    int64_t _t = 0;  // server second at which it ends
    HAS_FIELDS;

    int Idx() const { return _i; }
    int Weapon() const { return _w; }
    int Count() const { return _c; }
    int Buy() const { return _b; }
    int64_t TTL() const { return _t; }
    void SetTTL(int64_t end) { _t = end; }

    // Starts a deal that ends `ttl` seconds from now.
    void Set(int idx, int weapon, int total, int64_t ttl);
    void Set(const HotDeal& other);
    // Counts one purchase; false when none was left.
    bool IncBuy();
};

}  // namespace App::Net
