/*
 * Keeps the engine's clocks in one service, so they begin anew with the engine. BeginFrame
 * advances game time, the frame count and, until the device is followed, real time. Real and
 * DeviceNow are worked out from that state when asked.
 */
#include "engine/base/Time.h"

#include <ctime>

#include "engine/base/Service.h"

namespace {
double Read(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct Clocks {
    float frame = 0;
    float scale = 1;
    bool inPhysics = false;
    int64_t frameCount = 0;
    double game = 0;
    double real = 0;                  // to which the machine's time is added while following the device
    std::optional<double> following;  // the machine's time when that began
    // Read once; DeviceNow adds Real() to it, so later changes of the system's date do not show.
    double dateAtStart = Read(CLOCK_REALTIME);
};

Clocks& State() {
    return Service<Clocks>();
}
}  // namespace

float Time::Delta() {
    return State().inPhysics ? PHYSICS_STEP : State().frame * State().scale;
}

float Time::UnscaledDelta() {
    return State().inPhysics ? PHYSICS_STEP : State().frame;
}

double Time::Game() {
    return State().game;
}

double Time::Real() {
    // With `real` at 10 and following begun at 500, a machine time of 503 gives 13.
    return State().real + (State().following ? Machine() - *State().following : 0);
}

double Time::DeviceNow() {
    return State().dateAtStart + Real();
}

void Time::SetDeviceNow(double seconds) {
    // DeviceNow adds Real() back, so it is taken off here.
    State().dateAtStart = seconds - Real();
}

int64_t Time::FrameCount() {
    return State().frameCount;
}

float Time::Scale() {
    return State().scale;
}

void Time::SetScale(float scale) {
    State().scale = std::max(0.0f, scale);
}

void Time::PassRealTime(double seconds) {
    State().real += seconds;
}

void Time::FollowDevice() {
    // A second call must not move the starting point, or the time since the first would be lost.
    if (!State().following) State().following = Machine();
}

bool Time::FollowsDevice() {
    return State().following.has_value();
}

double Time::Machine() {
    // This clock also counts while the device is suspended, which a monotonic one does not on
    // Linux.
    return Read(CLOCK_BOOTTIME);
}

void Time::BeginFrame(float seconds) {
    Clocks& clocks = State();
    clocks.frame = seconds;
    clocks.game += seconds * clocks.scale;
    ++clocks.frameCount;
    // While following, the machine's difference already covers the frame; adding it would count it
    // twice.
    if (!clocks.following) clocks.real += seconds;
}

void Time::SetInPhysics(bool inside) {
    State().inPhysics = inside;
}
