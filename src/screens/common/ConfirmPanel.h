/*
 * Keeps three separate actions for the right, left and close answers. Each handler moves its
 * action out with std::exchange before it goes to AnswerPopup::Answer, so the panel does not hold
 * on to it.
 */
#pragma once

#include "screens/common/AnswerPopup.h"
#include "ui/panels/links/CommonScreens.h"

class Label;

// A question with two answers: App::UI::QuestionOpening.
class ConfirmPanel : public AnswerPopup {
    COMPONENT(ConfirmPanel, AnswerPopup)
    using CONFIRM_TYPE = App::UI::CONFIRM_TYPE;

    void Init(UI_PANEL id, const Args& arguments) override;
    // Replaces the base's rule for the back key: closing runs an action of its own, whatever the
    // timer flag says.
    void ClickCloseBtn(const Ref<Node>&) override { Answer(std::exchange(actionClose, nullptr)); }

private:
    void ClickRightBtn() { Answer(std::exchange(actionRight, nullptr)); }
    void ClickLeftBtn() { Answer(std::exchange(actionLeft, nullptr)); }
    void SetDisplay(CONFIRM_TYPE type);
    void SetMineEntryTexts(int wave);
    void SetMineExitTexts(int wave);

    Ref<Node> buttonYes, buttonNo, buttonClose, buttonStart, buttonJump, buttonSave, buttonReturn;
    Ref<Node> jumpAvailble, jumpDisable, objBubble;
    Ref<Label> labelTitle, labelMessage;
    Ref<Label> labelJumpWaveDisable, labelSaveWave, labelJumpWave, labelJumpWaveStart;
    // Init sets all three anew from the question.
    Action actionRight, actionLeft, actionClose;
};
