#pragma once

#include "battle/mode/GameMode.h"

namespace App::Game {

// A run through caves. The party runs on the spot, each character at its place of the line-up, while the ground passes
// below with all that lies or fights on it. So far the class holds what the battle asks of it; the run comes on top.
class Cave : public GameMode {
public:
    virtual bool IsDashing() const = 0;
    // World units a second at which the ground passes now; 0 while the party stands.
    virtual float MOVETOPOSSPD() const = 0;

    void OnUnitStepped(Unit::GameUnit& unit) override;

protected:
    Cave();

    void CheckClear() override {}  // the run itself sees who is left

private:
    void MoveToOriginalPos(Unit::GameUnit& runner, float way);
};

}  // namespace App::Game
