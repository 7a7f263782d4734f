#pragma once
#include "core/pools/PooledObject.h"
#include "engine/base/Args.h"
#include "engine/base/Event.h"

namespace Core {

// A countdown that moves only when its owner ticks it.
class WaitTimer : public PooledObject {
public:
    // WORK is for callers that run a timer's callback themselves.
    enum class eState { WORK = 1, END = 2, CANCEL = 3 };
    using TimeOutDelegate = Handler<const Arg&, eState>;

    // No time, or less, means 0.1 s.
    void SetTimeOut(float seconds, TimeOutDelegate cb, Arg param = {});  // throws when armed
    void SetTimer(float seconds);                                        // throws when not

    bool CheckWaitTime(float tick);  // true when the time is over
    void CancelWaitTime();           // calls back with CANCEL
    void Terminate();                // does not call back
    void CleanUp() override;

    bool IsArmed() const { return armed; }
    float WaitTime() const { return waitTime; }

private:
    void CallAndDisarm(eState state);

    float waitTime = 0;
    bool armed = false;
    TimeOutDelegate next;
    Arg argv;
};

}  // namespace Core
