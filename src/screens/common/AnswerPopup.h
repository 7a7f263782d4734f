#pragma once

#include "core/links/Popups.h"
#include "ui/panels/base/TSBasePanel.h"

// A popup that takes one answer in each opening, be it a button, the back key or its own timer.
class AnswerPopup : public TSBasePanel {
    COMPONENT(AnswerPopup, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    // An action that the timer would run is the only way on, so the back key runs it too.
    void ClickCloseBtn(const Ref<Node>&) override { autoAction ? AnswerWithAction() : Answer(nullptr); }

protected:
    // Closes, and runs the action if there is one.
    void Answer(Action action);
    // For the popups with one button.
    void TakeAction(const Core::MessageOpening& message);
    void AnswerWithAction() { Answer(std::exchange(buttonAction, nullptr)); }
    bool HasAction() const { return static_cast<bool>(buttonAction); }

private:
    Action buttonAction;
    bool autoAction = false;
    bool isClick = false;
};
