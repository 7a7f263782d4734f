/*
 * Shows queued notices, each for a time taken from the table. Init starts the queue,
 * InsertSystemPopup adds to its end, and the front is the notice in turn. OnFrame hides the panel
 * and stops the clock while something delays it; when the time is up, ChangeNextMessage drops the
 * front and goes on to the next, or ends the panel.
 */
#include "screens/common/SystemPopupPanel.h"

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "tables/Tables.h"
#include "tables/rows/CEvent.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

using App::Enum::SYSTEMPOPUP_TYPE, App::Enum::UI_PANEL;

DESCRIBE(SystemPopupPanel) {
    FIELD(RootPanel, SystemMsgLable, EventIcon);
}

void SystemPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    mainPanel->SetActive(false);
    // The assignment drops whatever an earlier opening left in the queue.
    popupList = {data.Get<SystemPopup>(0)};
    SetLabel(popupList.front());
}

void SystemPopupPanel::OnFrame() {
    // Zero means that no notice is running, so the panel is not ended a second time.
    if (SystemPopupDeltaTiem <= 0) return;
    mainPanel->SetActive(!CheckHideMainPanel());
    // The delay is tested first, so a delayed notice loses none of its time.
    if (!IsDelayed() && (SystemPopupDeltaTiem -= Time::Delta()) <= 0) ChangeNextMessage();
}

std::string SystemPopupPanel::TextOf(SystemPopup notice) {
    switch (notice.popupType) {
        case SYSTEMPOPUP_TYPE::RECONNECT: return Util::UIText("UI_ETC_205");
        case SYSTEMPOPUP_TYPE::CHECKINGSERVER: return Text::Format(Util::UIText("UI_ETC_205"), notice.param);
        case SYSTEMPOPUP_TYPE::EVENTNOTICE: return Table::Reader().Event[notice.param].IngameNotify();
        default: return {};
    }
}

void SystemPopupPanel::SetLabel(SystemPopup notice) {
    const bool isEvent = notice.popupType == SYSTEMPOPUP_TYPE::EVENTNOTICE;
    // An event that the table lacks is skipped. SetLabel and ChangeNextMessage call each other
    // until a notice can be shown or the queue is empty.
    if (isEvent && !Table::Reader().Event.Contains(notice.param)) return ChangeNextMessage();

    SystemPopupDeltaTiem = Table::Const("Event_Notify_LifeTime");
    SystemMsgLable->SetText(TextOf(notice));
    EventIcon->SetActive(isEvent);
    mainPanel->SetActive(!CheckHideMainPanel());
    if (notice.popupType == SYSTEMPOPUP_TYPE::MIMIC_NOTIFY || notice.popupType == SYSTEMPOPUP_TYPE::MIMIC_REWARD)
        Global::UI::Panel().ShowPanel(UI_PANEL::MIMICEVENT_POPUP_PANEL);
}

void SystemPopupPanel::ChangeNextMessage() {
    popupList.pop_front();
    if (!popupList.empty()) return SetLabel(popupList.front());
    SystemPopupDeltaTiem = 0;
    EndPanel();
}

bool SystemPopupPanel::IsDelayed() {
    const App::UI::Panel& panels = Global::UI::Panel();
    return !panels.IsNoneControl() || panels.IsActivePowerSavingMode() || panels.IsComicOpen();
}

bool SystemPopupPanel::CheckHideMainPanel() const {
    // Notices without a text, such as the two mimic types, keep the panel hidden but still use up
    // their time.
    return IsDelayed() || SystemMsgLable->GetText().empty();
}
