/*
 * Shows a message's title and text and gives its action to the base; the button and the optional
 * timer both end in AnswerWithAction.
 */
#include "screens/common/ResultPopupPanel.h"

#include "engine/draw/Label.h"

DESCRIBE(ResultPopupPanel) {
    FIELD(buttonOkay, labelTitle, labelMsg);
    CLICK(buttonOkay, AnswerWithAction);
}

void ResultPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    AnswerPopup::Init(id, arguments);
    const auto message = data.Get<Core::MessageOpening>(0);
    labelTitle->SetText(message.title);
    labelMsg->SetText(message.text);
    TakeAction(message);
}
