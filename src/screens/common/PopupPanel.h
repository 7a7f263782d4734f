/*
 * A message popup whose main action lies in the base and whose second one lies here.
 */
#pragma once

#include "screens/common/AnswerPopup.h"

class Label;

// A message with one button, or two: Core::MessageOpening.
class PopupPanel : public AnswerPopup {
    COMPONENT(PopupPanel, AnswerPopup)

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetTitle(std::string_view title);
    void SetMsg(std::string_view message);

private:
    void ClickEvent();
    // Once this has answered, the timer of the main action finds the popup answered and does
    // nothing.
    void ClickOther() { Answer(std::exchange(actionOther, nullptr)); }

    Ref<Label> LBTitle, LBMsg, labelOther;
    Ref<Node> GOAlertBtn, GOBattleFairy, buttonOther;
    Action actionOther;
};
