#pragma once

#include "battle/kinds/Follower.h"

namespace App::Unit {

// The player's leader pet. It is in no side's list, so nothing aims at it.
class Pet : public Follower {
public:
    Pet();

    // For the next stage.
    void Reset();
    float SetAni(Enum::UNIT_ANI ani, int seq = 0) override;

protected:
    void CheckTimer(float tick) override { timers.CheckTimeOut(tick); }
    void AniKeyEvent(const std::string& /*name*/) override {}
};

}  // namespace App::Unit
