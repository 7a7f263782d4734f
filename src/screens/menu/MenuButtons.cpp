#include "screens/menu/MenuButtons.h"

#include "model/user/User.h"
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

bool CheckNickname() {
    if (!Global::Data::User().Nick().empty()) return true;
    Global::UI::Panel().ShowPanel(UI_PANEL::NICK_NAME_PANEL);
    return false;
}

}  // namespace MenuButtons
