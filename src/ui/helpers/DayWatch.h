#pragma once

#include <utility>

#include "core/time/CUtils.h"

// For a screen that shows what belongs to the day: tells it once that another has begun, by the server's calendar. That
// is a second after midnight, when the day's tickets are there.
class DayWatch {
public:
    void Begin() { day = Today(); }
    bool HasTurned() { return std::exchange(day, Today()) != Today(); }

private:
    static int Today() {
        const auto& clock = Global::Utils();
        return clock.ToLocalTime(clock.Secs() - 1).DateNumber();
    }

    int day = Today();
};
