#include "screens/common/ResultPopupPanel.h"

#include "engine/draw/Label.h"

DESCRIBE(ResultPopupPanel) {
    FIELD(buttonOkay, labelTitle, labelMsg);
    CLICK(buttonOkay, AnswerWithAction);
}

void ResultPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    AnswerPopup::Init(id, arguments);
    labelTitle->SetText(data.Get<std::string>(0));
    labelMsg->SetText(data.Get<std::string>(1));
    TakeAction(2);
}
