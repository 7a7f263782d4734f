#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Tells what the guild's pot wants now, and goes by itself, or as soon as a window opens.
class MimicEventPopupPanel : public TSBasePanel {
    COMPONENT(MimicEventPopupPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OnFrame() override;

private:
    Ref<Label> labelTitle, labelDesc;
    Ref<Node> buttonClose;
    float popupShowTime = 0;  // seconds left
};
