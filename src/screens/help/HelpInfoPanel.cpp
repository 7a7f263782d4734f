/*
 * Shows the rule pages of the group it is opened with, falling back on the group shown last.
 */
#include "screens/help/HelpInfoPanel.h"

#include "screens/common/RulePages.h"

DESCRIBE(HelpInfoPanel) {
    FIELD(closeButton, pages);
    CLICK(closeButton, ClickCloseBtn);
}

void HelpInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    groupID = data.Get<Opening>(0, {groupID}).rules;
    pages->ShowIn(*this, groupID);
}
