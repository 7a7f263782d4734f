#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Tells what the guild's pot wants now, and goes by itself. While a window is open nobody sees it.
class MimicEventPopupPanel : public TSBasePanel {
    COMPONENT(MimicEventPopupPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OnFrame() override;
    bool ActionAndroidBackButton() override;  // unseen, it leaves the key to the window

private:
    Ref<Label> labelTitle, labelDesc;
    Ref<Node> place, buttonClose;
    float popupShowTime = 0;  // seconds left
};
