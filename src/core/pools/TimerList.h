#pragma once
#include <vector>

#include "core/pools/WaitTimer.h"

namespace Core {

// The timers of one owner. Callbacks may add and cancel timers. An owner that wants its CANCEL callbacks calls
// CancelAllTimer(false) at its end: the destructor is silent.
class TimerList {
public:
    TimerList() = default;
    TimerList(const TimerList&) = delete;
    TimerList& operator=(const TimerList&) = delete;
    ~TimerList();

    Lease<WaitTimer> AddTimer(float seconds, WaitTimer::TimeOutDelegate cb, Arg param = {});

    // Ticks from the front and stops at the first timer that finishes: those behind it lose this tick.
    void CheckTimeOut(float tick);

    void CancelTimer(const Lease<WaitTimer>& timer);  // throws when it is not in this list
    void CancelAllTimer(bool bForce);                 // with bForce nobody is called

    size_t Count() const { return timers.size(); }

private:
    void Remove(Ref<WaitTimer> timer, bool callBack);

    std::vector<Ref<WaitTimer>> timers;
};

}  // namespace Core
