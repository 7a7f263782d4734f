#pragma once

#include "engine/system/Replaceable.h"

namespace App::Unit {

// The level of game speed that the player has bought: 1 to 3.
class SpeedLevel : public Replaceable<SpeedLevel> {
public:
    static std::shared_ptr<SpeedLevel> MakeDefault() { return std::make_shared<SpeedLevel>(); }

    virtual int GetSpeed() { return 1; }
};

}  // namespace App::Unit
