/*
 * Counts the life of an effect. In each frame OnUpdateTimeStamp adds the time, sets the fade,
 * calls the event and at last ends the effect. Each of these steps after the counting is a virtual
 * method that a derived class can replace.
 */
#include "battle/show/ZYXAttachmentBase.h"

#include "engine/base/Time.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Node.h"

DESCRIBE(Core::Effect::ZYXAttachmentBase) {
    FIELD(strSpotName, vDeltaPosition, vDeltaRotation, enPositionAxis, enRotationAxis, bFaceToView, bAttach,
          bAutoDestroy, bIsPool, bSmoothDestroy, fEventTime, fLifeTime, fSmoothDestoryTime, bSkeleton, bLoop, bUseUI);
}

namespace Core::Effect {

namespace {

void SetAlphaBelow(const Node& node, float alpha) {
    for (const Ref<Component>& component : node.Components())
        if (const Ref<Renderer> renderer = component.As<Renderer>(); renderer && renderer->IsEnabled())
            renderer->tint.a = alpha;
    for (const Ref<Node>& child : node.ChildrenView()) SetAlphaBelow(*child, alpha);
}

}  // namespace

void ZYXAttachmentBase::OnUpdateTimeStamp() {
    // Without bAutoDestroy no time is counted, so there is neither fade nor event.
    if (!bAutoDestroy) return;
    fAccumTime += Time::Delta();
    // A life no longer than the fade time gets no fade. With a life of 1 and a fade of 0.5, the
    // alpha at 0.75 is 0.25 / 0.5 = 0.5.
    if (bSmoothDestroy && fLifeTime > fSmoothDestoryTime && fAccumTime >= fLifeTime - fSmoothDestoryTime)
        OnAdjustSmoothAlpha(fAccumTime < fLifeTime ? (fLifeTime - fAccumTime) / fSmoothDestoryTime : 0);

    // The event goes first when one long frame holds both: after its end a pooled effect may be somebody else's.
    const Lease<ZYXAttachmentBase> life = this;
    if (fEventTime > 0 && fEventTime <= fAccumTime) OnCallback();
    // The callback may have destroyed this object, so the lease is tested before a member is read.
    if (life && fAccumTime >= fLifeTime) OnDestroyObject();
}

void ZYXAttachmentBase::OnAdjustSmoothAlpha(float alpha) {
    SetAlphaBelow(OwnNode(), std::clamp(alpha, 0.0f, 1.0f));
}

void ZYXAttachmentBase::OnDestroyObject() {
    OwnNode().Destroy();
}

}  // namespace Core::Effect
