/*
 * An empty nickname opens the nickname panel and yields false; the name is not looked at again
 * afterwards.
 */
#include "screens/common/CheckNickname.h"

#include "model/user/User.h"
#include "ui/panels/Panel.h"

bool CheckNickname() {
    if (!Global::Data::User().Nick().empty()) return true;
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::NICK_NAME_PANEL);
    return false;
}
