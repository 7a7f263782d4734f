#include "screens/title/AuthPanel.h"

#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "ui/helpers/Hierarchy.h"

DESCRIBE(AuthPanel) {
    LOOKS_UP("GONoBtnGrp", "GOCloseBtnGrp", "GOYesBtnGrp");
}

void AuthPanel::OnCreate() {
    const App::UI::NodeMap nodes = Util::GetAllChild(GetNode());
    for (const char* name : {"GONoBtnGrp", "GOCloseBtnGrp"})
        Util::Clicks(nodes.At(name).go).Add(On(this, &AuthPanel::ClickCloseBtn));
    Util::Clicks(nodes.At("GOYesBtnGrp").go).Add(On(this, &AuthPanel::ClickYesBtn));
}

void AuthPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    req = data.Get<Ref<App::Net::PlatformAuthLink::Req>>(0);
}

void AuthPanel::ClickYesBtn() {
    if (IsClosing()) return;
    req->apply = 1;
    ApiTrans::Inst().Push(req, On(&Global::Data::User(), &App::Data::User::PlatformAuthLinkResp));
    EndPanel();
}
