#pragma once

#include "ui/panels/base/BasePanel.h"

class ScaleTween;

// A window for developers. What it adds stands only in this client's copy of the account.
class CheatPanel : public BasePanel {
    COMPONENT(CheatPanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    using BasePanel::EndPanel;
    void EndPanel() override;
    void ClickCloseBtn(const Ref<Node>&) override { EndPanel(); }
    void CloseBtnClick() { EndPanel(); }
    void EventController(const Ref<Node>& button);

    void AddBox(const std::string& idx, const std::string& count);
    void AddArm(const std::string& idx, const std::string& count);
    void SubmitInput() {}
    void ArmsBox(const std::string& /*value*/) {}
    void OpenBox(const std::string& /*value*/) {}

private:
    void Hide();

    Ref<Node> msgBox, closeBtnObj, submitBtnObj;
    Ref<ScaleTween> popupObj;
};
