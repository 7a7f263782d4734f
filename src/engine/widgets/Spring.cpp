/*
 * Closes a fixed share of the remaining distance for a given time, whatever the frame rate, and
 * disables itself on arrival. Begin reuses the node's spring, and so drops the former
 * `onFinished`.
 */
#include "engine/widgets/Spring.h"

#include "engine/base/Time.h"
#include "engine/draw/DrawPanel.h"

namespace {
constexpr float ARRIVES_WITHIN = 0.1f;
}

DESCRIBE(Spring) {}

Ref<Spring> Spring::Begin(const Ref<Node>& panel, Vec3 target, float strength) {
    const Ref<Spring> spring = panel->GetOrAdd<Spring>();
    spring->target = target;
    spring->strength = strength;
    spring->onFinished = nullptr;
    spring->SetEnabled(true);
    return spring;
}

void Spring::Stop() {
    onFinished = nullptr;
    SetEnabled(false);
}

void Spring::OnAnimate() {
    Vec2 next = Step(OwnNode().LocalPosition().XY(), target.XY(), strength, Time::Delta());
    Action finished;
    if ((next - target.XY()).Length() < ARRIVES_WITHIN) {
        next = target.XY();
        // Taken out and called only at the very end, after the spring is disabled and the target
        // reached, so the handler may begin a new motion on it.
        finished = std::exchange(onFinished, nullptr);
        SetEnabled(false);
    }
    if (const auto panel = OwnNode().Get<DrawPanel>())
        panel->ScrollTo(next);
    else
        OwnNode().SetLocalPosition({next, OwnNode().LocalPosition().z});
    finished();
}
