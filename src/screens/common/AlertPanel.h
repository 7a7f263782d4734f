#pragma once

#include "ui/panels/base/BasePanel.h"

class Label;

// A call across the screen: the words jump in, then the mark. It has no button.
class AlertPanel : public BasePanel {
    COMPONENT(AlertPanel, BasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::ALERT_PANEL;
        std::string text;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void ShowPanel(std::string_view msg);

private:
    void ShowPoint();

    Ref<Label> label;
    Ref<Node> textPanel, pointIcon;
};
