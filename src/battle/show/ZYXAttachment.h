#pragma once

#include <vector>

#include "battle/show/ZYXAttachmentBase.h"
#include "core/scene/Resource.h"

class Figure;

NAMED_ENUM(ZYXAttachSlot, Attach_Root, Attach_Head, Attach_Hand_Left, Attach_Hand_Right, Attach_Weapon, Attach_Spine,
           Attach_Pelvis);

// A battle effect: it goes back to its pool when its life is over, and its figures keep the battle's speed. Each life
// begins without callbacks; set them after taking it from the pool.
class ZYXAttachment : public Core::Effect::ZYXAttachmentBase, public App::Manager::Resource::Reusable {
    COMPONENT(ZYXAttachment, Core::Effect::ZYXAttachmentBase)

    using OnZYXEnd = Action;

    // Ends every managed effect now.
    static void ClearActiveList();

    bool IsManaged() const { return bManaged; }
    void SetIsManaged(bool managed);

    // It lives its whole life again.
    void ResetAccumTime();
    // Ends it at once: back to its pool, then OnEndEvent.
    void OnDestroyObject() override;

    void OnInitialize() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    ZYXAttachSlot enAttachSlot = ZYXAttachSlot::Attach_Root;
    bool isSpecialItem = false;  // plays "eff_Mine_UseItem" in place of "idle"
    OnZYXEnd OnEndEvent;         // once, when it is back in its pool
    OnZYXEnd OnCallbackEvent;    // once, at fEventTime

protected:
    void OnCallback() override;

private:
    void StartFigures();
    void FollowBattleSpeed();

    bool bManaged = false;
    std::optional<float> writtenLife;    // a buff lengthens one life only
    std::vector<Lease<Figure>> figures;  // its own, or else all below it
};
