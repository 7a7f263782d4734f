#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// An explanation that is only read and closed. Arguments: the keys of its title and its text.
class InfoPopupPanel : public TSBasePanel {
    COMPONENT(InfoPopupPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Label> LBTitle, LBMainDesc;
    Ref<Node> GOCloseBtn, GOWithdrawBtn;
};
