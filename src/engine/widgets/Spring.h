#pragma once

#include "engine/scene/Node.h"

// Moves a clipping panel's content softly to a place; each step shifts the clip offset the opposite way. A new start
// replaces the old one, a touch stops it, and on a hidden node it waits.
class Spring : public Component {
    COMPONENT(Spring, Component)

    // `target` is a local position of the panel's node.
    static Ref<Spring> Begin(const Ref<Node>& panel, Vec3 target, float strength);

    // One step of the same motion for any value.
    template <class T>
    static T Step(const T& current, const T& target, float strength, float seconds) {
        return current + (target - current) * (1 - std::exp(-strength * seconds));
    }

    // Without calling `onFinished`.
    void Stop();

    Vec3 target;
    float strength = 10;
    Action onFinished;

private:
    void OnAnimate() override;
    void OnDestroy() override { onFinished = nullptr; }
};
