#pragma once

#include "ui/panels/base/TSBasePanel.h"

class RulePages;

// The rule book, for every place with rules. Opened without saying whose, it shows the last again.
class HelpInfoPanel : public TSBasePanel {
    COMPONENT(HelpInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GUILD_GOLD_INFO_PANEL;
        int rules;  // a group of the table RuleBook
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> closeButton;
    Ref<RulePages> pages;
    int groupID = 1;
};
