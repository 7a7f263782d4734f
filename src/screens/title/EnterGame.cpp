#include "screens/title/EnterGame.h"

#include "core/enums/SLEEP_STATE.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"

void EnterGame() {
    const Ref<App::Net::Sleep>& sleep = Global::Data::User().Sleep();
    if (sleep && sleep->state == App::Enum::SLEEP_STATE::ASLEEP)
        Global::UI::Panel().LoadScene("Goodnight", true);
    else
        Global::UI::Panel().LoadStageScene(true);
}
