#pragma once

#include "ui/panels/base/TSBasePanel.h"

class RulePages;

// The rule book, for every place with rules. Argument: the group of its pages; without one, the last again.
class HelpInfoPanel : public TSBasePanel {
    COMPONENT(HelpInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> closeButton;
    Ref<RulePages> pages;
    int groupID = 1;
};
