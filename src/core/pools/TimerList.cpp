#include "core/pools/TimerList.h"

#include "core/pools/GlobalPool.h"

namespace Core {
namespace {
// Ends the timer's life, also when the pool has forgotten it or is gone.
void Retire(const Ref<WaitTimer>& timer) {
    timer->CleanUp();
    timer->EndLife();
    if (auto* pool = ServiceIfMade<Pool<WaitTimer>>()) pool->ReleaseObject(timer);
}
}  // namespace

TimerList::~TimerList() {
    CancelAllTimer(true);
}

Lease<WaitTimer> TimerList::AddTimer(float seconds, WaitTimer::TimeOutDelegate cb, Arg param) {
    const Ref<WaitTimer> timer = Global::Pool::Timer().GetObject();
    timer->SetTimeOut(seconds, std::move(cb), std::move(param));
    timers.push_back(timer);
    return timer;
}

void TimerList::CheckTimeOut(float tick) {
    for (Ref<WaitTimer> timer : timers) {
        const Lease<WaitTimer> life = timer;
        if (!timer->CheckWaitTime(tick)) continue;
        // Only a timer that finishes calls back, and its callback may have removed it, or ended this list.
        if (life) Remove(timer, false);
        return;
    }
}

void TimerList::CancelTimer(const Lease<WaitTimer>& timer) {
    if (std::ranges::find(timers, timer.Lock()) == timers.end()) throw GameError("__not_found_object");
    Remove(timer.Lock(), true);
}

void TimerList::CancelAllTimer(bool bForce) {
    while (!timers.empty()) Remove(timers.front(), !bForce);
}

// The timer leaves the list before its callback runs, so that one which cancels all does not meet it again.
void TimerList::Remove(Ref<WaitTimer> timer, bool callBack) {
    std::erase(timers, timer);
    try {
        if (callBack) timer->CancelWaitTime();
    } catch (...) {
        Retire(timer);
        throw;
    }
    Retire(timer);
}

}  // namespace Core
