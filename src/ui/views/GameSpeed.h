#pragma once

#include "core/time/LocalTime.h"

namespace App::UI {

// The game speed in force, and whether it comes from the buff shop or from a period package.
class GameSpeed {
public:
    static constexpr int FROM_SHOP = 1, FROM_PACKAGE = 2;
    // The Shop rows of the speed levels 2 and 3.
    static constexpr int DOUBLE_ITEM = 11, TRIPLE_ITEM = 12;

    GameSpeed();

    // Works out all fields anew.
    int GetSpeed();
    // Seconds left of the boost; `t` is the Shop item asked about, or 0 for whichever applies. An answer of 0 also
    // works out the speed anew.
    float GetTime(int t);
    bool IsPeriodSpd() const;

    int type = 0;   // the source; it outlasts the boost
    int speed = 0;  // the level, 1 to 3
    LocalTime endDate;
    bool diaBonus = false;

private:
    float SecondsLeft(int t) const;
};

}  // namespace App::UI
