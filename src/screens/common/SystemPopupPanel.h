#pragma once

#include <deque>

#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/CommonScreens.h"

class Label;

// Notices of the server and of events, shown one after another.
class SystemPopupPanel : public TSBasePanel, public App::UI::ISystemPopupPanel {
    COMPONENT(SystemPopupPanel, TSBasePanel)
    using SystemPopup = App::UI::SystemPopup;

    void Init(UI_PANEL id, const Args& arguments) override;
    void InsertSystemPopup(SystemPopup notice) override { popupList.push_back(notice); }
    void OnFrame() override;

private:
    static std::string TextOf(SystemPopup notice);
    void SetLabel(SystemPopup notice);
    void ChangeNextMessage();
    static bool IsDelayed();  // until the screen is lit, and nothing lies open that the player reads
    bool CheckHideMainPanel() const;

    Ref<Node> RootPanel, EventIcon;
    Ref<Label> SystemMsgLable;
    float SystemPopupDeltaTiem = 0;     // seconds left for the notice on the screen
    std::deque<SystemPopup> popupList;  // that one first
};
