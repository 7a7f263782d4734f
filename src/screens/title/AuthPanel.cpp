#include "screens/title/AuthPanel.h"

#include "model/user/User.h"
#include "net/connection/Ask.h"

DESCRIBE(AuthPanel) {
    FIELD(GONoBtnGrp, GOCloseBtnGrp, GOYesBtnGrp);
    CLICK(GONoBtnGrp, ClickCloseBtn);
    CLICK(GOCloseBtnGrp, ClickCloseBtn);
    CLICK(GOYesBtnGrp, ClickYesBtn);
}

void AuthPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    req = data.Get<Opening>(0).request;
}

void AuthPanel::ClickYesBtn() {
    if (IsClosing()) return;
    req->apply = 1;
    App::Net::AskRaw(req, On(&Global::Data::User(), &App::Data::User::PlatformAuthLinkResp));
    EndPanel();
}
