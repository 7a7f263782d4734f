#pragma once

#include <utility>

#include "core/time/CUtils.h"

// For what shows the day's prices, limits and guests: they begin anew at midnight, also under an open window.
class DayTurn {
public:
    // Once after each midnight since it was made: a second later, when the day's tickets are there.
    bool HasCome() { return std::exchange(day, Today()) != Today(); }

private:
    static int Today() {
        const auto& clock = Global::Utils();
        return clock.ToLocalTime(clock.Secs() - 1).DateNumber();
    }

    int day = Today();
};
