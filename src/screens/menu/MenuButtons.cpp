/*
 * Links buttons to screens, closing the menu before the new screen opens; CloseMenu does nothing
 * when the menu's panel is not found.
 */
#include "screens/menu/MenuButtons.h"

#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"

namespace MenuButtons {

using App::Enum::UI_PANEL;

void Bind(const Ref<Node>& button, UI_PANEL screen) {
    Util::Clicks(button).Set([screen] {
        CloseMenu();
        Global::UI::Panel().ShowPanel(screen);
    });
}

void CloseMenu() {
    if (auto* menu = Global::UI::Panel().As<App::UI::IOpenMenuPanel>(UI_PANEL::OPEN_MENU_PANEL)) menu->SetClose();
}

}  // namespace MenuButtons
