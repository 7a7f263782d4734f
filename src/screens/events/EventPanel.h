#pragma once

#include <map>
#include <optional>

#include "engine/content/Template.h"
#include "net/operations/Events.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/EventScreens.h"

class EventGroup;

// All that is going on for this player: a list, and the chosen entry beside it. What it shows is of one calendar day;
// with the next one it asks the server anew.
class EventPanel : public TSBasePanel, public App::UI::IEventPanel {
    COMPONENT(EventPanel, TSBasePanel)
    // In the order of the list.
    enum EVENT_TYPE { OneDayEvent, UserAccountStateEvent, ShopEvent, DailyCountEvent, PaymentEvent, StartDash };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void UpdateAsset(App::Enum::ASSET type) override;

    // Asks for the player's part in the events, and draws the list anew if wanted.
    void RefreshJoinGet(bool isRefreshTab);
    // With true the entry that the window opens on, else a fair that is over makes way for the attendance.
    void SetOpenTab(bool isInit);
    void SetData();
    void SetEventType(EVENT_TYPE type);
    void SetNoti(EVENT_TYPE selectType, bool isReward);
    void RefreshEventStore(bool isPackage) override;

private:
    struct Tab {
        EVENT_TYPE type;
        std::string name;
        const char* ground;
        bool hasDot;
    };

    void OnClickTab(const Ref<Node>& tab);
    void Join(Action joined);
    bool HasWelcome() const;
    std::vector<Tab> ListTabs() const;
    bool HasTab(EVENT_TYPE type) const;
    void ShowTabs();
    void ShowGroup();
    void HideGroups(std::optional<EVENT_TYPE> allBut = {});

    Ref<Node> buttonClose, tabScroll, tabGrid, groupPivot;
    Template tabPref;

    Ref<const App::Net::EventJoin::Ack> join;  // none until it is here
    std::vector<Tab> tabs;
    EVENT_TYPE selected = OneDayEvent;
    std::map<EVENT_TYPE, Ref<Node>> groups;  // those that were shown once
};
