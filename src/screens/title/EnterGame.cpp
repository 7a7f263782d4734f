#include "screens/title/EnterGame.h"

#include "core/enums/SLEEP_STATE.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"

namespace {

void EnterRun(App::Data::User& user) {
    if (user.GetReturnReservation().isHome) user.CancelReturnReservation();  // it is carried out
    Global::UI::Panel().LoadStageScene(true);
}

}  // namespace

void EnterGame() {
    App::Data::User& user = Global::Data::User();
    const Ref<App::Net::Sleep>& sleep = user.Sleep();
    if (sleep && sleep->state == App::Enum::SLEEP_STATE::ASLEEP)
        Global::UI::Panel().LoadScene("Goodnight", true);
    else if (user.IsBetweenRuns())
        Global::UI::Panel().LoadScene("Map", true);
    else
        EnterRun(user);
}
