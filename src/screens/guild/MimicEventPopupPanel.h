#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Tells what the guild's pot wants now, and goes by itself.
class MimicEventPopupPanel : public TSBasePanel {
    COMPONENT(MimicEventPopupPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OnFrame() override;
    // Unseen, it leaves the key to the window.
    bool ActionAndroidBackButton() override;

private:
    Ref<Label> labelTitle, labelDesc;
    Ref<Node> place, buttonClose;
    float popupShowTime = 0;  // seconds left
};
