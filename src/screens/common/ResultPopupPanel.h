#pragma once

#include "screens/common/AnswerPopup.h"

class Label;

// What came of signing in or linking an account: Core::MessageOpening.
class ResultPopupPanel : public AnswerPopup {
    COMPONENT(ResultPopupPanel, AnswerPopup)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonOkay;
    Ref<Label> labelTitle, labelMsg;
};
