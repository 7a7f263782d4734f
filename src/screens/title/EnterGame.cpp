#include "screens/title/EnterGame.h"

#include "model/user/User.h"
#include "ui/panels/Panel.h"

void EnterGame() {
    constexpr int ASLEEP = 1;
    const Ref<App::Net::Sleep>& sleep = Global::Data::User().Sleep();
    if (sleep && sleep->state == ASLEEP)
        Global::UI::Panel().LoadScene("Goodnight", true);
    else
        Global::UI::Panel().LoadStageScene(true);
}
