#include "screens/common/PopupPanel.h"

#include "engine/draw/Label.h"
#include "ui/panels/Panel.h"

DESCRIBE(PopupPanel) {
    FIELD(LBTitle, LBMsg, GOAlertBtn, GOBattleFairy);
    CLICK(GOAlertBtn, ClickEvent);
}

void PopupPanel::Init(UI_PANEL id, const Args& arguments) {
    AnswerPopup::Init(id, arguments);
    const auto message = data.Get<Core::MessageOpening>(0);
    SetTitle(message.title);
    SetMsg(message.text);
    TakeAction(message);
    GOBattleFairy->SetActive(message.hasFairy);
}

void PopupPanel::SetTitle(std::string_view title) {
    LBTitle->SetText(title);
}

void PopupPanel::SetMsg(std::string_view message) {
    LBMsg->SetText(message);
}

void PopupPanel::ClickEvent() {
    if (HasAction()) Global::UI::Panel().End(UI_PANEL::CONNECTING_PANEL);
    AnswerWithAction();
}
