#pragma once

#include <utility>

#include "core/time/CUtils.h"

// For a screen that shows what belongs to the day: tells it once that another has begun, by the server's calendar.
class DayWatch {
public:
    void Begin() { day = Today(); }
    bool HasTurned() { return std::exchange(day, Today()) != Today(); }

private:
    static int Today() { return Global::Utils().ToLocalTime().DateNumber(); }

    int day = Today();
};
