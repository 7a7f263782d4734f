/*
 * Steps a battle object until it is terminated: timers first, then its routine.
 */
#include "battle/units/BaseCtrl.h"

namespace App::Unit {

void BaseCtrl::BeginLife() {
    timers.CancelAllTimer(true);
    isTerminated = false;
    deadTTL = 0;
}

void BaseCtrl::NextTick(float tick) {
    if (isTerminated) return;
    // BeginLife leaves `wasStepped` alone, so GetNext is asked at most once per object.
    if (!std::exchange(wasStepped, true) && !iNext) iNext = GetNext();

    _deltaTime = tick;
    CheckTimer(tick);
    Advance(iNext);
}

void BaseCtrl::SetTimeScale(float value) {
    _timeScale = value;
    OnTimeScale();
}

void BaseCtrl::CheckTimer(float tick) {
    timers.CheckTimeOut(_timeScale * tick);
}

}  // namespace App::Unit
