#pragma once

#include <cstdint>
#include <utility>

#include "engine/base/OrderedMap.h"

namespace App::Net {

// A map by id in the order of the reply. In JSON it is an object whose member names are the ids as decimal text.
template <class T>
struct StringMap : OrderedMap<int64_t, T> {
    using OrderedMap<int64_t, T>::OrderedMap;

    bool ContainsKey(int64_t id) const { return this->Contains(id); }

    // Reads only, and throws for an absent id. Write with Add or Set; GetOr(id) answers none or 0.
    const T& operator[](int64_t id) const { return this->At(id); }

    // Adds or replaces.
    void Add(int64_t id, T value) { this->Set(id, std::move(value)); }
};

}  // namespace App::Net
