#include "screens/help/HelpInfoPanel.h"

#include "core/enums/POPUP_STATE.h"
#include "screens/common/RulePages.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(HelpInfoPanel) {
    FIELD(closeButton, pages);
    CLICK(closeButton, ClickCloseBtn);
}

void HelpInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    groupID = data.Get<int>(0, groupID);
    if (pages->ShowGroup(groupID)) return;
    EndPanel();
    Global::UI::Panel().ShowPanel(UI_PANEL::POPUP_PANEL, {App::Enum::POPUP_STATE::ERROR, Util::UIText("UI_ETC_140"),
                                                          Util::UIText("UI_HELP_NO_PAGES_TEXT")});
}
