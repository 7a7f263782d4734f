#include "screens/title/TermsPanel.h"

#include "core/settings/CInfo.h"
#include "engine/system/Device.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/SignIn.h"
#include "screens/title/EnterGame.h"
#include "tables/Tables.h"
#include "tables/rows/CLanguage.h"
#include "ui/panels/Panel.h"

DESCRIBE(TermsPanel) {
    FIELD(buttonDisable, buttonAble);
    LOOKS_UP("GOTerms1ChkBtnGrp", "GOTerms2ChkBtnGrp", "GOTerms1InfoBtnGrp", "GOTerms2InfoBtnGrp", "GOTerms1Chk",
             "GOTerms2Chk", "GOConfirmBtn");
}

void TermsPanel::OnCreate() {
    nodes = Util::GetAllChild(GetNode());
    for (const char* name : {"GOTerms1ChkBtnGrp", "GOTerms2ChkBtnGrp"})
        Util::Clicks(nodes.At(name).go).Add(On(this, &TermsPanel::ClickTermsChk));
    for (const char* name : {"GOTerms1InfoBtnGrp", "GOTerms2InfoBtnGrp"})
        Util::Clicks(nodes.At(name).go).Add(On(this, &TermsPanel::ClickTermsInfo));
}

void TermsPanel::Init(UI_PANEL id, const Args& arguments) {
    Global::UI::Panel().SetCameraBlur(true);
    TSBasePanel::Init(id, arguments);
    terms1 = terms2 = false;
    ShowTicks();
}

void TermsPanel::ClickTermsChk(const Ref<Node>& button) {
    bool& ticked = button->Name() == "GOTerms1ChkBtnGrp" ? terms1 : terms2;
    ticked = !ticked;
    ShowTicks();
}

void TermsPanel::ShowTicks() {
    nodes.At("GOTerms1Chk").go->SetActive(terms1);
    nodes.At("GOTerms2Chk").go->SetActive(terms2);

    const bool agreed = terms1 && terms2;
    buttonAble->SetActive(agreed);
    buttonDisable->SetActive(!agreed);
    ClickList& confirm = Util::Clicks(nodes.At("GOConfirmBtn").go);
    confirm.Clear();
    if (agreed) confirm.Add(On(this, &TermsPanel::ClickConfirm));
}

void TermsPanel::ClickTermsInfo(const Ref<Node>& button) {
    const auto language = Table::Reader().Language[Global::Info().Language];
    Device::Inst().OpenUrl(button->Name() == "GOTerms1InfoBtnGrp" ? language.Trems1() : language.Trems2());
}

void TermsPanel::ClickConfirm() {
    const auto request = Make<App::Net::PushKeySet::Req>();
    request->key = Global::Info().PushKey;
    ApiTrans::Inst().Push(request);
    EnterGame();
}
