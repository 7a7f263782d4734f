#pragma once

#include "engine/scene/Node.h"

class Label;

// The side menu's large buttons: the day's presents, the boxes and the way home. The menu binds the last two.
class OpenMenuPanelEssentialGroup : public Component {
    COMPONENT(OpenMenuPanelEssentialGroup, Component)

    void OnCreate() override;
    void UpdateUI();
    void UpdateEventButton();  // there is none before the first returns
    // These light the dot where it is due, and tell whether it is.
    bool UpdateEventDot();
    bool UpdateReturnDot();
    bool UpdateInventoryDot();

    Ref<Node> buttonEvent, buttonInventory, buttonReturn, warpObj;

private:
    Ref<Node> notiEvent, notiInventory, notiReturn, returnLockedObj, scheduledObj;
    Ref<Label> labelBoxCount, labelReturnKarma, labelReturnLocked, labelScheduled;
};
