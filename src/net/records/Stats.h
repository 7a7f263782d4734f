#pragma once

#include "core/enums/STATS.h"
#include "engine/base/OrderedMap.h"

namespace App::Net {

// The stat values of a unit or of the account. `stats[kind] += x` makes the entry; `Get` only reads.
struct Stats : OrderedMap<Enum::STATS, float> {
    // 0 for a stat that is absent.
    float Get(Enum::STATS stat) const { return GetOr(stat); }
    float operator[](Enum::STATS stat) const { return Get(stat); }
    using OrderedMap::operator[];
};

}  // namespace App::Net
