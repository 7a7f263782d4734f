#pragma once

#include "net/operations/SignIn.h"
#include "ui/panels/base/TSBasePanel.h"

// Asks whether to link the account with a sign-in.
class AuthPanel : public TSBasePanel {
    COMPONENT(AuthPanel, TSBasePanel)
    struct Opening {
        Ref<App::Net::PlatformAuthLink::Req> request;  // that links it
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickYesBtn();

    Ref<Node> GONoBtnGrp, GOCloseBtnGrp, GOYesBtnGrp;
    Ref<App::Net::PlatformAuthLink::Req> req;
};
