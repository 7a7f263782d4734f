/*
 * Init readies the popup for a new opening, TakeAction stores the action and may start its timer,
 * and Answer lets only the first caller through.
 */
#include "screens/common/AnswerPopup.h"

DESCRIBE(AnswerPopup) {
    METHOD(AnswerWithAction);
}

void AnswerPopup::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    isClick = autoAction = false;
}

void AnswerPopup::TakeAction(const Core::MessageOpening& message) {
    constexpr float AUTO_ACTION_SECONDS = 60;
    buttonAction = message.action;
    autoAction = message.actsByItself;
    if (autoAction) CallLater("AnswerWithAction", AUTO_ACTION_SECONDS);
}

void AnswerPopup::Answer(Action action) {
    // The flag is set before the action runs, so a second click or a late timer does nothing.
    if (std::exchange(isClick, true)) return;
    EndPanel();
    Guard("a popup's action", action);
}
