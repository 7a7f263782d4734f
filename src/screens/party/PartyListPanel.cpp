/*
 * Wraps a PartyPopup in a panel: Init hands it the terms, and its confirmation passes the chosen
 * party to the caller and ends the panel.
 */
#include "screens/party/PartyListPanel.h"

DESCRIBE(PartyListPanel) {
    FIELD(choice, buttonClose);
    CLICK(buttonClose, ClickCloseBtn);
}

void PartyListPanel::OnCreate() {
    choice->onConfirm.Add(On(this, &Self::OnClickConfirmBtn));
}

void PartyListPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    uiData = data.Get<UIData>(0);
    choice->Show(uiData);
}

void PartyListPanel::OnClickConfirmBtn() {
    // A second touch while the panel closes would otherwise confirm twice.
    if (IsClosing()) return;
    if (uiData.onConfirm) uiData.onConfirm(choice->Chosen());
    EndPanel();
}
