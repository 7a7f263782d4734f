#pragma once

namespace App::Unit {

// The sender of a mode's PcSkill event: the character whose skill carries the party over stages.
class WarpCaster {
public:
    virtual ~WarpCaster() = default;
    virtual float WarpGauge() const = 0;
    virtual int WarpStartStage() const = 0;  // the stage before the last warp
};

}  // namespace App::Unit
