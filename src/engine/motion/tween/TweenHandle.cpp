/*
 * Configures and ends a code-started tween through a handle. The setters change the shared tween
 * and return a copy of the handle, so calls can be chained; without a live tween they do nothing.
 */
#include "engine/motion/tween/TweenHandle.h"

#include "engine/motion/tween/CodeTween.h"

TweenHandle::operator bool() const {
    return tween && tween->IsAlive();
}

TweenHandle TweenHandle::With(Curve curve) const {
    if (tween) tween->curve = std::move(curve);
    return *this;
}

TweenHandle TweenHandle::After(float seconds) const {
    if (tween) tween->delay = seconds;
    return *this;
}

TweenHandle TweenHandle::Loops(int passes, bool swing) const {
    if (tween) {
        tween->passes = passes;
        tween->swing = swing;
    }
    return *this;
}

TweenHandle TweenHandle::InRealTime() const {
    if (tween) tween->realTime = true;
    return *this;
}

TweenHandle TweenHandle::OwnedBy(Lease<Object> owner) const {
    if (tween) tween->owner.emplace(std::move(owner));
    return *this;
}

TweenHandle TweenHandle::OnComplete(Action action) const {
    if (tween) tween->onComplete = std::move(action);
    return *this;
}

void TweenHandle::Kill() const {
    // The local reference holds on to the tween, since clearing its callbacks may destroy this
    // handle.
    if (Ref<CodeTween> kept = tween) kept->Kill();
}

void TweenHandle::Complete() const {
    if (Ref<CodeTween> kept = tween) kept->Complete();
}
