/*
 * Answers the clicks on the side menu's small buttons by passing them on: ranks and the blackout
 * go to the panel manager, achievements and news to VRELManager. The row keeps no state of its own
 * beyond whether the notice dot is lit.
 */
#include "screens/menu/OpenMenuPanelSmallButtonGroup.h"

#include "core/links/Application.h"
#include "platform/manager/VRELManager.h"
#include "screens/common/CheckNickname.h"
#include "screens/menu/MenuButtons.h"
#include "ui/panels/Panel.h"

using App::Enum::UI_PANEL;

DESCRIBE(OpenMenuPanelSmallButtonGroup) {
    FIELD(buttonRank, buttonAchievement, buttonNotice, notiNotice, buttonBlackout);
    CLICK(buttonRank, OnClickButtonRank);
    CLICK(buttonBlackout, OnClickButtonBlackout);
    CLICK(buttonAchievement, OnClickButtonAchievement);
    CLICK(buttonNotice, OnClickButtonNotice);
}

void OpenMenuPanelSmallButtonGroup::OnClickButtonRank() {
    if (!CheckNickname()) return;
    // The menu closes only once the nickname check has passed, so a click that is turned down
    // leaves it open.
    MenuButtons::CloseMenu();
    Global::UI::Panel().ShowPanel(UI_PANEL::RANK_PANEL);
}

void OpenMenuPanelSmallButtonGroup::OnClickButtonBlackout() {
    Global::UI::Panel().ShowBlackoutPanel();
}

void OpenMenuPanelSmallButtonGroup::OnClickButtonAchievement() {
    VRELManager::shared()->showAchievements([](bool, const std::string&, bool accountChanged) {
        if (accountChanged) Core::Application::Inst().Reload();
    });
}

void OpenMenuPanelSmallButtonGroup::OnClickButtonNotice() {
    SetNoticeDot(false);
    VRELManager::shared()->promotionShowNews();
}
