/*
 * Registers, copies and searches purchase records.
 */
#include "net/records/IAP.h"

#include "core/time/CUtils.h"

namespace App::Net {

FIELDS_OF(IAP, _p, _d, _s, _t, _b);

LocalTime IAP::Date() const {
    return Global::Utils().ToLocalTime(_d);
}

void IAP::Set(const IAP& other) {
    // The product id is not copied; the target keeps its own.
    _d = other._d;
    _s = other._s;
    _t = other._t;
    _b = other._b;
}

Ref<IAP> IAPMap::FindByTid(std::string_view tid) const {
    // The map is keyed by product, so this scans.
    for (const auto& [product, purchase] : *this)
        if (purchase->Tid() == tid) return purchase;
    return nullptr;
}

}  // namespace App::Net
