/*
 * Keeps the reset event as a service and raises it after clearing the timers.
 */
#include "core/pools/GlobalPool.h"

namespace Global::Pool {
namespace {
struct Resetting {
    Event<> event;
};
}  // namespace

Event<>& ResetEvt() {
    return Service<Resetting>().event;
}

void Reset() {
    Timer().Clear();
    ResetEvt()();
}

}  // namespace Global::Pool
