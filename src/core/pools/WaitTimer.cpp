#include "core/pools/WaitTimer.h"

namespace Core {
namespace {
float SomeTime(float seconds) {
    return seconds > 0 ? seconds : 0.1f;
}
}  // namespace

void WaitTimer::SetTimeOut(float seconds, TimeOutDelegate cb, Arg param) {
    if (armed) throw GameError("__already_waiting_time");
    armed = static_cast<bool>(cb);
    next = std::move(cb);
    argv = std::move(param);
    waitTime = SomeTime(seconds);
}

void WaitTimer::SetTimer(float seconds) {
    if (!armed) throw GameError("__empty_timer");
    waitTime = SomeTime(seconds);
}

bool WaitTimer::CheckWaitTime(float tick) {
    if (waitTime <= 0) return true;
    waitTime -= tick;
    if (waitTime > 0) return false;
    waitTime = 0;
    CallAndDisarm(eState::END);
    return true;
}

void WaitTimer::CancelWaitTime() {
    if (armed) CallAndDisarm(eState::CANCEL);
}

void WaitTimer::Terminate() {
    if (armed) WaitTimer::CleanUp();
}

void WaitTimer::CleanUp() {
    armed = false;
    waitTime = 0;
    next = nullptr;
    argv = {};
}

// The callback may send this timer back to its pool and get it again as a new one, which must stay armed.
void WaitTimer::CallAndDisarm(eState state) {
    const Lease<WaitTimer> self = this;
    next(Arg(argv), state);
    if (self) WaitTimer::CleanUp();
}

}  // namespace Core
