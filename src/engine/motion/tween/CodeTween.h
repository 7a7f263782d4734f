#pragma once

#include <functional>
#include <optional>

#include "engine/base/Event.h"
#include "engine/base/Recycled.h"
#include "engine/motion/Curve.h"

// A running tween of Tweens.h. References to it test false once it has ended.
struct CodeTween : Object, Recycled {
    // Puts the value for a share of the way in place.
    using Apply = std::function<void(float)>;

    // Has a tween stepped from the next tween step on; a plain one unless one is given.
    static Ref<CodeTween> Start(float seconds, std::function<Apply()> begin, Ref<CodeTween> tween = Make<CodeTween>());
    // The tweens that were started and have not been cleared away yet.
    static const std::vector<Ref<CodeTween>>& Running();

    // Whether it goes on: it has not ended, and neither have its subject and its owner.
    bool IsAlive() const { return !IsDestroyed() && (!subject || *subject) && (!owner || *owner); }
    void Step();
    void Complete();
    void Kill();

    std::function<Apply()> begin;  // reads the start value
    Apply apply;
    std::optional<Lease<Object>> subject, owner;
    Curve curve = Ease::OUT_QUAD;
    float duration = 0, delay = 0;
    double elapsed = 0;
    int passes = 1;
    bool swing = false, realTime = false;
    bool isPunch = false;
    Action onComplete;

private:
    void Show(int pass, float share);
};
