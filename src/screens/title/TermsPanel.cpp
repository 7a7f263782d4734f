#include "screens/title/TermsPanel.h"

#include "core/settings/CInfo.h"
#include "engine/system/Device.h"
#include "net/connection/Ask.h"
#include "net/operations/SignIn.h"
#include "screens/title/EnterGame.h"
#include "tables/Tables.h"
#include "tables/rows/CLanguage.h"
#include "ui/panels/Panel.h"

DESCRIBE(TermsPanel) {
    FIELD(GOTerms1ChkBtnGrp, GOTerms2ChkBtnGrp, GOTerms1InfoBtnGrp, GOTerms2InfoBtnGrp, GOTerms1Chk, GOTerms2Chk,
          GOConfirmBtn, buttonDisable, buttonAble);
    CLICK(GOTerms1ChkBtnGrp, ClickTermsChk);
    CLICK(GOTerms2ChkBtnGrp, ClickTermsChk);
    CLICK(GOTerms1InfoBtnGrp, ClickTermsInfo);
    CLICK(GOTerms2InfoBtnGrp, ClickTermsInfo);
    CLICK(GOConfirmBtn, ClickConfirm);
}

void TermsPanel::Init(UI_PANEL id, const Args& arguments) {
    Global::UI::Panel().SetCameraBlur(true);
    TSBasePanel::Init(id, arguments);
    terms1 = terms2 = false;
    ShowTicks();
}

void TermsPanel::ClickTermsChk(const Ref<Node>& button) {
    bool& ticked = button == GOTerms1ChkBtnGrp ? terms1 : terms2;
    ticked = !ticked;
    ShowTicks();
}

void TermsPanel::ShowTicks() {
    GOTerms1Chk->SetActive(terms1);
    GOTerms2Chk->SetActive(terms2);
    buttonAble->SetActive(terms1 && terms2);
    buttonDisable->SetActive(!buttonAble->IsActive());
}

void TermsPanel::ClickTermsInfo(const Ref<Node>& button) {
    const auto language = Table::Reader().Language[Global::Info().Language];
    Device::Inst().OpenUrl(button == GOTerms1InfoBtnGrp ? language.Trems1() : language.Trems2());
}

void TermsPanel::ClickConfirm() {
    if (!buttonAble->IsActive()) return;
    const auto request = Make<App::Net::PushKeySet::Req>();
    request->key = Global::Info().PushKey;
    Ask<App::Net::PushKeySet>(request, nullptr, App::Net::SILENTLY, {.mayGetLost = true});
    EnterGame();
}
