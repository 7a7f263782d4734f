#pragma once

#include "ui/panels/base/BasePanel.h"

class Label;

// A call across the screen: the words jump in, then the mark. It has no button. Argument: the message.
class AlertPanel : public BasePanel {
    COMPONENT(AlertPanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void ShowPanel(std::string_view msg);

private:
    void ShowPoint();

    Ref<Label> label;
    Ref<Node> textPanel, pointIcon;
};
