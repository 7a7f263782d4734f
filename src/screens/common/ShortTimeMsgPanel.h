#pragma once

#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/CommonScreens.h"

class Label;

// A toast: one line that goes by itself.
class ShortTimeMsgPanel : public TSBasePanel, public App::UI::IShortTimeMsgPanel {
    COMPONENT(ShortTimeMsgPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Set(const std::string& txt) override;
    void OnFrame() override;

private:
    Ref<Node> head, foot, plate;
    Ref<Label> labelMsg;
    float TIMER = 0;  // seconds left
};
