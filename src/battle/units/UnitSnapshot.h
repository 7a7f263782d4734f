#pragma once

#include <vector>

#include "battle/mode/CtrlList.h"

namespace App::Unit {

// A copy of a list of units for the length of one walk, in memory that the next one uses again.
class UnitSnapshot {
public:
    explicit UnitSnapshot(const Game::UnitList& list);
    UnitSnapshot(const UnitSnapshot&) = delete;
    UnitSnapshot& operator=(const UnitSnapshot&) = delete;
    ~UnitSnapshot();

    auto begin() const { return units.begin(); }
    auto end() const { return units.end(); }

private:
    Game::UnitList units;
};

}  // namespace App::Unit
