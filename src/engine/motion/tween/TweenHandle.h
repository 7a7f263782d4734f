#pragma once

#include "engine/base/Event.h"
#include "engine/motion/Curve.h"

struct CodeTween;

// Names a tween that code started (see Tweens.h). It tests false once the tween has ended, and every call is then
// harmless. Dropping the handle does not stop the tween.
class TweenHandle {
public:
    TweenHandle() = default;
    explicit TweenHandle(Ref<CodeTween> tween) : tween(std::move(tween)) {}

    explicit operator bool() const;

    // The curve is Ease::OUT_QUAD without this.
    TweenHandle With(Curve curve) const;
    // The start value is read when the delay is over.
    TweenHandle After(float seconds) const;
    // So many passes (-1: for ever), each from the start, or every second one back.
    TweenHandle Loops(int passes, bool swing = false) const;
    // The engine's time scale does not touch it.
    TweenHandle InRealTime() const;
    // The tween also ends, silently, with the present life of this object.
    TweenHandle OwnedBy(Lease<Object> owner) const;

    // Called once the end value is in place and the handle tests false.
    TweenHandle OnComplete(Action action) const;

    // Stops where it is and calls nothing.
    void Kill() const;
    // Jumps to the end and calls the completion, which may store another tween in this very handle.
    void Complete() const;

private:
    Ref<CodeTween> tween;
};
