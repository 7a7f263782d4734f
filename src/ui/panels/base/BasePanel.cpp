#include "ui/panels/base/BasePanel.h"

#include "engine/base/Time.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Input.h"
#include "ui/helpers/IPhoneXAnchorWidget.h"
#include "ui/panels/Panel.h"

DESCRIBE(BasePanel) {
    OPTIONAL_FIELD(mainWidget);
    METHOD(ClickCloseBtn);
    members.Method<static_cast<void (BasePanel::*)()>(&BasePanel::EndPanel)>("EndPanel");
}

namespace {

Routine StandBy(Lease<BasePanel> opening, Action goOn) {
    constexpr float PATIENCE = 180;
    for (float alone = 0; opening; alone += Time::Delta()) {
        if (Input::WentDown() || Input::WentDown(Key::ESCAPE)) alone = 0;
        if (alone >= PATIENCE) goOn(), alone = 0;
        co_await Wait::Frame();
    }
}

}  // namespace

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

void BasePanel::WhenLeftAlone(Action goOn) {
    Start(StandBy(Lease(this), std::move(goOn)));
}

void BasePanel::UpdateMainWidgetAnchors() {
    if (mainWidget) mainWidget->UpdateAnchors();
}
