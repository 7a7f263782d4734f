/*
 * Fills a question from its opening and shows the buttons that its type calls for. Init takes the
 * texts and the three actions, then SetDisplay switches the buttons, and the two mine types add
 * their wave texts last. A click ends in the right, left or close action, and AnswerPopup lets one
 * of them through.
 */
#include "screens/common/ConfirmPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

DESCRIBE(ConfirmPanel) {
    FIELD(buttonYes, buttonNo, buttonClose, buttonStart, buttonJump, buttonSave, buttonReturn, jumpAvailble,
          jumpDisable, objBubble, labelTitle, labelMessage, labelJumpWaveDisable, labelSaveWave, labelJumpWave,
          labelJumpWaveStart);
    // Buttons of different types share a handler: yes, jump and return answer right; no, start and
    // save answer left.
    CLICK(buttonYes, ClickRightBtn);
    // The click is bound to jumpAvailble, not to buttonJump, so when the record is too low and
    // SetMineEntryTexts hides it, the jump cannot be chosen.
    CLICK(jumpAvailble, ClickRightBtn);
    CLICK(buttonReturn, ClickRightBtn);
    CLICK(buttonNo, ClickLeftBtn);
    CLICK(buttonStart, ClickLeftBtn);
    CLICK(buttonSave, ClickLeftBtn);
    CLICK(buttonClose, ClickCloseBtn);
}

void ConfirmPanel::Init(UI_PANEL id, const Args& arguments) {
    AnswerPopup::Init(id, arguments);
    const auto question = data.Get<App::UI::QuestionOpening>(0);
    labelTitle->SetText(Util::UIText(question.title));
    labelMessage->SetText(Util::UIText(question.text));
    actionRight = question.yes;
    actionLeft = question.no;
    actionClose = question.close;

    // This must come before the mine texts, because it hides the bubble that SetMineExitTexts may
    // show again.
    SetDisplay(question.type);
    if (question.type == CONFIRM_TYPE::MINE_SETTING_TYPE) SetMineEntryTexts(question.wave);
    if (question.type == CONFIRM_TYPE::MINE_MAIN_TYPE) SetMineExitTexts(question.wave);
}

void ConfirmPanel::SetDisplay(CONFIRM_TYPE type) {
    for (const Ref<Node>& button : {buttonYes, buttonNo}) button->SetActive(type == CONFIRM_TYPE::NORMAL_TYPE);
    for (const Ref<Node>& button : {buttonJump, buttonStart})
        button->SetActive(type == CONFIRM_TYPE::MINE_SETTING_TYPE);
    for (const Ref<Node>& button : {buttonReturn, buttonSave}) button->SetActive(type == CONFIRM_TYPE::MINE_MAIN_TYPE);
    objBubble->SetActive(false);
}

void ConfirmPanel::SetMineEntryTexts(int wave) {
    const int needed = Table::ConstInt("Mine_StartWaveReqMax");
    const std::string fromWave = Util::UIText("UI_MINE_POPUP_WAVESELECT_BTN_DESC");
    // The jump goes one past the given wave: with 20 it offers 21, while the other button offers
    // wave 1.
    labelJumpWave->SetText(Text::Format(fromWave, wave + 1));
    labelJumpWaveStart->SetText(Text::Format(fromWave, 1));
    labelJumpWaveDisable->SetText(Text::Format(Util::UIText("UI_MINE_POPUP_WAVESELECT_BTN_NORESUME"), needed));

    const auto& mine = Global::Data::User().Mine();
    // Without mine data the best wave counts as 0. A record equal to the needed wave is enough.
    const bool canJump = (mine ? mine->bestWaveRecord : 0) >= needed;
    jumpAvailble->SetActive(canJump);
    jumpDisable->SetActive(!canJump);
}

void ConfirmPanel::SetMineExitTexts(int wave) {
    // The bubble shows from wave 1 on; at 0 it stays hidden.
    objBubble->SetActive(wave > 0);
    labelSaveWave->SetText(Text::Format(Util::UIText("UI_MINE_POPUP_RETURN_SAVEDWAVE"), wave));
}
