#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Core::Effect {

// An effect that lives for a set time, fades out and destroys itself. Without bAutoDestroy it lives until its owner
// ends it.
class ZYXAttachmentBase : public Component {
    COMPONENT(ZYXAttachmentBase, Component)

    NESTED_NAMED_ENUM(AxisPivot, Axis_Root, Axis_Parent);

    static constexpr const char* strEmptyName = "NewSpotName";

    // Its life is over with the next frame.
    void End() { fAccumTime = fLifeTime; }

    virtual void OnInitialize() {}

    void OnCreate() override { OnInitialize(); }
    void OnFrame() override { OnUpdateTimeStamp(); }

    float fAccumTime = 0;  // seconds lived
    std::string strSpotName = strEmptyName;
    Vec3 vDeltaPosition, vDeltaRotation;
    AxisPivot enPositionAxis = AxisPivot::Axis_Root, enRotationAxis = AxisPivot::Axis_Root;
    bool bFaceToView = false, bAttach = false, bAutoDestroy = false, bIsPool = false, bSmoothDestroy = false;
    float fEventTime = 0;  // 0: no event
    float fLifeTime = 1;
    float fSmoothDestoryTime = 0.5f;
    bool bSkeleton = false, bLoop = false;
    bool bUseUI = true;

protected:
    virtual void OnUpdateTimeStamp();
    virtual void OnAdjustSmoothAlpha(float alpha);
    virtual void OnDestroyObject();
    // In every frame from the event time on.
    virtual void OnCallback() {}
};

}  // namespace Core::Effect
