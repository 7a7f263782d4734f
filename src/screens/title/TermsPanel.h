#pragma once

#include "ui/helpers/Hierarchy.h"
#include "ui/panels/base/TSBasePanel.h"

// The two agreements. With both ticked, its button enters the game.
class TermsPanel : public TSBasePanel {
    COMPONENT(TermsPanel, TSBasePanel)

    void OnCreate() override;
    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickTermsChk(const Ref<Node>& button);
    void ClickTermsInfo(const Ref<Node>& button);
    void ClickConfirm();
    void ShowTicks();

    Ref<Node> buttonDisable, buttonAble;
    App::UI::NodeMap nodes;
    bool terms1 = false, terms2 = false;
};
