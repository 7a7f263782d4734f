#include "screens/title/EnterGame.h"

#include "core/enums/SLEEP_STATE.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"

void EnterGame() {
    const App::Data::User& user = Global::Data::User();
    const Ref<App::Net::Sleep>& sleep = user.Sleep();
    if (sleep && sleep->state == App::Enum::SLEEP_STATE::ASLEEP)
        Global::UI::Panel().LoadScene("Goodnight", true);
    else if (user.IsBetweenRuns())
        Global::UI::Panel().LoadScene("Map", true);
    else
        Global::UI::Panel().LoadStageScene(true);
}
