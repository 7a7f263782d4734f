#pragma once

#include "ui/panels/base/TSBasePanel.h"

// The two agreements. With both ticked, its button enters the game.
class TermsPanel : public TSBasePanel {
    COMPONENT(TermsPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickTermsChk(const Ref<Node>& button);
    void ClickTermsInfo(const Ref<Node>& button);
    void ClickConfirm();
    void ShowTicks();

    Ref<Node> GOTerms1ChkBtnGrp, GOTerms2ChkBtnGrp, GOTerms1InfoBtnGrp, GOTerms2InfoBtnGrp, GOTerms1Chk, GOTerms2Chk;
    Ref<Node> GOConfirmBtn, buttonDisable, buttonAble;
    bool terms1 = false, terms2 = false;
};
