/*
 * Fetches the mail list from the server and stores it with the user, either to open the mail box
 * or to refresh what is there.
 */
#include "screens/mail/MailEntry.h"

#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Mail.h"
#include "ui/panels/Panel.h"

using App::Net::InBoxList;

void OpenMailBox() {
    const auto open = [](const InBoxList::Ack& ack) {
        // Stored first, because the panel draws its lists from the user's data as it opens.
        Global::Data::User().SetInBox(Ref(&ack));
        Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::REWARD_PANEL);
    };
    Ask<InBoxList>(Make<InBoxList::Req>(), open, {.covered = true, .mayGetLost = true});
}

void RefreshMails(Action done) {
    const auto take = [done](const InBoxList::Ack& ack) {
        Global::Data::User().SetInBox(Ref(&ack));
        done();
    };
    // A failure calls `done` too, so a caller waiting to go on isn't left hanging.
    Ask<InBoxList>(Make<InBoxList::Req>(), take, [done](const auto&) { done(); }, {.mayGetLost = true});
}
