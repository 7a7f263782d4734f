/*
 * Starts, copies and counts down a limited offer.
 */
#include "net/records/HotDeal.h"

#include "core/time/CUtils.h"

namespace App::Net {

FIELDS_OF(HotDeal, _i, _w, _c, _b, _t);

void HotDeal::Set(int idx, int weapon, int total, int64_t ttl) {
    _i = idx;
    _w = weapon;
    _c = total;
    _b = 0;
    // Stored as an absolute second: 600 seconds from second 1000 gives 1600.
    _t = Global::Utils().Secs() + ttl;
}

void HotDeal::Set(const HotDeal& other) {
    _i = other._i;
    _w = other._w;
    _c = other._c;
    _b = other._b;
    _t = other._t;
}

bool HotDeal::IncBuy() {
    // With 3 allowed, the fourth call changes nothing.
    if (_b == _c) return false;
    ++_b;
    return true;
}

}  // namespace App::Net
