#pragma once

#include <string>

#include "core/json/Record.h"
#include "core/time/LocalTime.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// One store product in the purchase history.
struct IAP : Core::Record {
    int _p = 0;
    LocalTime _d;    // universal time
    int _s = 0;      // 2: one-time goods, 3: a period package
    std::string _t;  // id of the transaction in progress
    int _b = 0;      // times bought
    HAS_FIELDS;

    IAP() = default;
    explicit IAP(int productId) : _p(productId) {}

    int ProuctId() const { return _p; }
    int State() const { return _s; }
    const std::string& Tid() const { return _t; }
    int Buy() const { return _b; }
    // In the server's time zone.
    LocalTime Date() const;
    void Set(const IAP& other);
};

// The purchase history by product id.
struct IAPMap : StringMap<Ref<IAP>> {
    // The first purchase with that transaction id, or none.
    Ref<IAP> FindByTid(std::string_view tid) const;
};

}  // namespace App::Net
