/*
 * Drives one frame through a fixed order of phases, component callbacks, delayed calls and
 * routines, and keeps the settings that outlast a frame. Step does all the work; Run merely
 * repeats it, and Quit just raises a flag for the caller of Step.
 */
#include "engine/scene/Loop.h"

#include "engine/base/Inbox.h"
#include "engine/base/Time.h"
#include "engine/scene/World.h"

namespace {
using Moment = RoutineRunner::Moment;

struct LoopState {
    std::array<Event<>, static_cast<size_t>(Loop::Phase::COUNT)> phases;
    Event<bool> focusChanged;
    double physicsOwed = 0;
    int frameRate = 60;
    bool quitting = false;
};

// Held as a service, so it ends with the engine's run and the next one starts from the defaults.
LoopState& State() {
    return Service<LoopState>();
}

void Raise(Loop::Phase phase) {
    Loop::At(phase).RaiseGuarded("frame");
}

void StepPhysics(World& world) {
    double& owed = State().physicsOwed;
    owed += Time::Delta();
    Time::SetInPhysics(true);
    // Time short of a full step stays owed to the next frame. With steps of 0.02, a frame of 0.05
    // makes two and leaves 0.01.
    for (; owed >= Time::PHYSICS_STEP; owed -= Time::PHYSICS_STEP) {
        world.Call(Component::PHYSICS);
        world.routines.Resume(Moment::PHYSICS);
    }
    Time::SetInPhysics(false);
}
}  // namespace

Event<>& Loop::At(Phase phase) {
    return State().phases[static_cast<size_t>(phase)];
}

void Loop::Step(float seconds) {
    World& world = World::Get();
    Time::BeginFrame(seconds);

    Raise(Phase::INPUT);
    Inbox::Drain();
    StepPhysics(world);

    world.Call(Component::FRAME);
    world.calls.CallDue();
    world.Call(Component::ANIMATE);
    Raise(Phase::ANIMATE);

    world.routines.Resume(Moment::FRAME);

    world.Call(Component::LATE_FRAME);
    Raise(Phase::LAYOUT);
    Raise(Phase::DRAW);

    world.routines.Resume(Moment::END_OF_FRAME);
    world.FinishBuried();
    Raise(Phase::FRAME_END);
    // Once more, for what the FRAME_END handlers destroyed.
    world.FinishBuried();
}

void Loop::Run(double seconds) {
    // Rounded, since a quotient just under a whole number would otherwise lose a frame.
    for (long frames = std::lround(seconds / FRAME_SECONDS); frames > 0; --frames) Step();
}

void Loop::SetFocus(bool gained) {
    FocusChanged().RaiseGuarded("focus", gained);
    World::Get().CallAll([=](Component& component) { component.OnFocus(gained); });
    // A second round, so every OnFocus comes before the first OnPause.
    World::Get().CallAll([=](Component& component) { component.OnPause(!gained); });
}

Event<bool>& Loop::FocusChanged() {
    return State().focusChanged;
}

void Loop::Quit() {
    State().quitting = true;
}

bool Loop::IsQuitting() {
    return State().quitting;
}

int Loop::FrameRate() {
    return State().frameRate;
}

void Loop::SetFrameRate(int framesPerSecond) {
    // Zero and negative rates become 1.
    State().frameRate = std::max(1, framesPerSecond);
}
