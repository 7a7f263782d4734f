#pragma once

#include "ui/helpers/Hierarchy.h"
#include "ui/panels/base/TSBasePanel.h"

// An explanation that is only read and closed. Arguments: the keys of its title and its text.
class InfoPopupPanel : public TSBasePanel {
    COMPONENT(InfoPopupPanel, TSBasePanel)

    void OnCreate() override;
    void Init(UI_PANEL id, const Args& arguments) override;

private:
    App::UI::NodeMap nodes;
};
