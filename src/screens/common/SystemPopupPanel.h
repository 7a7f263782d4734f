#pragma once

#include <deque>

#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/CommonScreens.h"

class Label;

// Notices of the server and of events, shown one after another. Arguments: SYSTEMPOPUP_TYPE and its parameter.
class SystemPopupPanel : public TSBasePanel, public App::UI::ISystemPopupPanel {
    COMPONENT(SystemPopupPanel, TSBasePanel)
    using SYSTEMPOPUP_TYPE = App::Enum::SYSTEMPOPUP_TYPE;

    void Init(UI_PANEL id, const Args& arguments) override;
    void InsertSystemPopup(SYSTEMPOPUP_TYPE type, int param) override { popupList.push_back({type, param}); }
    void OnFrame() override;

private:
    struct SystemPopup {
        SYSTEMPOPUP_TYPE popupType;
        int param;
    };

    static std::string TextOf(SystemPopup notice);
    void SetLabel(SystemPopup notice);
    void ChangeNextMessage();
    bool CheckHideMainPanel() const;

    Ref<Node> RootPanel, EventIcon;
    Ref<Label> SystemMsgLable;
    float SystemPopupDeltaTiem = 0;     // seconds left for the notice on the screen
    std::deque<SystemPopup> popupList;  // that one first
};
