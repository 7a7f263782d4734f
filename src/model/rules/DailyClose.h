#pragma once

#include "core/time/LocalTime.h"

namespace App::Data {

// The last minutes before the hour at which the day's duels are counted. Raids are closed then, too.
struct DailyClose {
    LocalTime begin, end;

    // The one that runs at that time, or else the next, on the server's local clock.
    static DailyClose At(LocalTime now);
    bool Covers(LocalTime time) const { return begin <= time && time < end; }
};

}  // namespace App::Data
