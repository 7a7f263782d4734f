/*
 * Fills a message popup: a sound by its state, the texts, the main action with its optional timer,
 * and a second button if there is a second action. Both buttons go through AnswerPopup, so at most
 * one of the actions runs.
 */
#include "screens/common/PopupPanel.h"

#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Label.h"
#include "ui/panels/Panel.h"

DESCRIBE(PopupPanel) {
    FIELD(LBTitle, LBMsg, GOAlertBtn, GOBattleFairy, buttonOther, labelOther);
    CLICK(GOAlertBtn, ClickEvent);
    CLICK(buttonOther, ClickOther);
}

void PopupPanel::Init(UI_PANEL id, const Args& arguments) {
    AnswerPopup::Init(id, arguments);
    const auto message = data.Get<Core::MessageOpening>(0);
    if (message.state == App::Enum::POPUP_STATE::ERROR)
        Core::PlayRefusal();
    else
        GameOption::PlayEffect(Audio::Clip("Sound/ui_open"), 0.3f);
    SetTitle(message.title);
    SetMsg(message.text);
    TakeAction(message);
    GOBattleFairy->SetActive(message.hasFairy);
    // Set on each opening, even to an empty action, so that none stays from an earlier message.
    actionOther = message.other;
    labelOther->SetText(message.otherText);
    buttonOther->SetActive(static_cast<bool>(actionOther));
}

void PopupPanel::SetTitle(std::string_view title) {
    LBTitle->SetText(title);
}

void PopupPanel::SetMsg(std::string_view message) {
    LBMsg->SetText(message);
}

void PopupPanel::ClickEvent() {
    // This must come before AnswerWithAction, which empties the action and would make HasAction
    // false.
    if (HasAction()) Global::UI::Panel().End(UI_PANEL::CONNECTING_PANEL);
    AnswerWithAction();
}
