#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// An explanation that is only read and closed.
class InfoPopupPanel : public TSBasePanel {
    COMPONENT(InfoPopupPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::INFO_POPUP_PANEL;
        std::string title, text;  // their keys
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Label> LBTitle, LBMainDesc;
    Ref<Node> GOCloseBtn, GOWithdrawBtn;
};
