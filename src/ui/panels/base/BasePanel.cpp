/*
 * Keeps the state that all screens share: Init stores the arguments, shows the node and registers
 * with the panel manager, and both forms of EndPanel close the id there before EndOpening marks
 * the panel hidden and ends its life.
 */
#include "ui/panels/base/BasePanel.h"

#include "ui/helpers/IPhoneXAnchorWidget.h"
#include "ui/panels/Panel.h"

DESCRIBE(BasePanel) {
    OPTIONAL_FIELD(mainWidget);
    METHOD(ClickCloseBtn);
    members.Method<static_cast<void (BasePanel::*)()>(&BasePanel::EndPanel)>("EndPanel");
}

BasePanel::BasePanel() = default;
BasePanel::~BasePanel() = default;

void BasePanel::Init(UI_PANEL id, const Args& arguments) {
    data = arguments;
    panel = id;
    if (mainWidget) mainWidget->SetWidget();
    panelState = App::Enum::PANEL_STATE::SHOW;
    GetNode()->SetActive(true);
    Global::UI::Panel().SetActivePanel(id, this);
}

void BasePanel::EndPanel() {
    Global::UI::Panel().ClosePanel(panel);
    EndOpening();
    // Raised last, so a listener finds the panel already hidden and may open it again.
    onFinshed.RaiseGuarded("end of a screen");
}

void BasePanel::EndPanel(bool isActive) {
    if (isActive) GetNode()->SetActive(false);
    Global::UI::Panel().ClosePanel(panel);
    EndOpening();
}

void BasePanel::EndOpening() {
    panelState = App::Enum::PANEL_STATE::HIDE;
    EndLife();
}

void BasePanel::UpdateMainWidgetAnchors() {
    if (mainWidget) mainWidget->UpdateAnchors();
}
