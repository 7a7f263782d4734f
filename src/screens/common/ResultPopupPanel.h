#pragma once

#include "screens/common/AnswerPopup.h"

class Label;

// What came of signing in or linking an account.
// Arguments: title, message; then, if wanted: the button's action, act after a minute.
class ResultPopupPanel : public AnswerPopup {
    COMPONENT(ResultPopupPanel, AnswerPopup)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonOkay;
    Ref<Label> labelTitle, labelMsg;
};
