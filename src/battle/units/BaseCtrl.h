#pragma once

#include <string_view>

#include "core/enums/UNIT_GENERIC.h"
#include "core/pools/PooledObject.h"
#include "core/pools/TimerList.h"
#include "engine/scene/Routine.h"

class ObjectOption;

namespace App::Unit {

// Whatever a battle steps once a frame, unit or projectile: its own timers, its own time scale and one routine.
class BaseCtrl : public Core::PooledObject {
public:
    static constexpr std::string_view mainWeaponSlot = "weapon", subWeaponSlot = "weapon2";

    // Gives back its nodes, effects and timers, before it returns to its pool.
    virtual void Free() = 0;

    // The timers, then one step of the routine. Nothing once it is terminated.
    void NextTick(float tick);
    void SetTimeScale(float value);

    Enum::UNIT_GENERIC GENERIC() const { return eGENERIC; }
    bool IsTerminated() const { return isTerminated; }
    const Ref<ObjectOption>& LookAtOpt() const { return lookAtOpt; }
    float deltaTime() const { return _deltaTime; }
    float TimeScale() const { return _timeScale; }

protected:
    // Each use of a pooled object begins with it.
    void BeginLife();

    // The routine of the first step, unless `iNext` was set before; it lasts through every use of the object.
    virtual Routine GetNext() = 0;
    virtual void CheckTimer(float tick);
    virtual void OnTimeScale() = 0;

    // The seconds of this step on the control's own clock.
    float ScaledDelta() const { return _deltaTime * _timeScale; }

    // One step of the routine in a slot, which may put another there meanwhile. False when it has ended.
    static bool Advance(const Routine& slot) { return Routine(slot).Step(); }

    Enum::UNIT_GENERIC eGENERIC = Enum::UNIT_GENERIC::BASE_CTRL;
    bool isTerminated = false;  // the mode removes it after this step
    float deadTTL = 0;          // seconds for which a dead unit still lies on the field
    Ref<ObjectOption> lookAtOpt;
    Routine iNext;  // may be replaced from within itself
    float _deltaTime = 0;
    float _timeScale = 1;  // 0 in a pause
    Core::TimerList timers;

private:
    bool wasStepped = false;
};

}  // namespace App::Unit
