#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class TextInput;
class ZYUIPartclePlay;

// A riddle. A right answer sends its reward to the mail box, is cheered, and closes the popup.
class QuizPanel : public TSBasePanel {
    COMPONENT(QuizPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetData();

private:
    void ClickUseCouponBtn();
    void WarningMsg(const std::string& text);
    void CouponUserResp(const std::string& result);
    void InBoxGetResp();
    Routine SuccessEff();

    Ref<Node> GOCloseBtn, GOUseCouponBtn;
    Ref<Label> LBAnswer;
    Ref<TextInput> GOInputBox;

    std::string eff;       // below "Effects/UI"; none: a right answer closes at once
    bool isTest = false;   // every answer is right
    float closeDelay = 0;  // seconds for the effect
    Ref<ZYUIPartclePlay> effPaly;
    bool isSolved = false;
};
