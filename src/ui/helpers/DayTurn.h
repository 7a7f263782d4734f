#pragma once

#include <utility>

#include "core/time/CUtils.h"

// For what shows the day's prices and limits: they begin anew at midnight, also under an open window.
class DayTurn {
public:
    // Once after each midnight since it was made.
    bool HasCome() { return std::exchange(day, Today()) != day; }

private:
    static int Today() { return Global::Utils().ToLocalTime().DateNumber(); }

    int day = Today();
};
