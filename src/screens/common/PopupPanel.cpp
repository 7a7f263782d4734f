#include "screens/common/PopupPanel.h"

#include "engine/draw/Label.h"
#include "ui/panels/Panel.h"

DESCRIBE(PopupPanel) {
    LOOKS_UP("LBTitle", "LBMsg", "GOAlertBtn", "GOBattleFairy");
}

void PopupPanel::Init(UI_PANEL id, const Args& arguments) {
    if (nodes.IsEmpty()) nodes = Util::GetAllChild(mainPanel);
    AnswerPopup::Init(id, arguments);
    SetTitle(data.Get<std::string>(1));
    SetMsg(data.Get<std::string>(2));
    TakeAction(3);
    nodes.At("GOBattleFairy").go->SetActive(data.Get<bool>(5, false));
    Util::Clicks(nodes.At("GOAlertBtn").go).Set(On(this, &PopupPanel::ClickEvent));
}

void PopupPanel::SetTitle(std::string_view title) {
    nodes.At("LBTitle").Label()->SetText(title);
}

void PopupPanel::SetMsg(std::string_view message) {
    nodes.At("LBMsg").Label()->SetText(message);
}

void PopupPanel::ClickEvent() {
    if (HasAction()) Global::UI::Panel().End(UI_PANEL::CONNECTING_PANEL);
    AnswerWithAction();
}
