#pragma once

#include "engine/content/Template.h"
#include "model/rules/StartDashSteps.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/tabs/Tabs.h"

class Grid;
class Label;
class ScrollView;

// A present at every goal of a map, one after the other: reach the stage, return once, fetch it.
class StartDashPanel : public TSBasePanel, public App::UI::IStartDashPanel {
    COMPONENT(StartDashPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void SetNextFocus() override;
    void Fetch(int mapId);

private:
    void OnCreate() override;
    void OnTab(Tabs::Type tab);
    void SetData();
    void SetAlarms();
    void Follow();

    Ref<Node> buttonClose;
    std::vector<Ref<TabContainer>> buttonTabs;  // by map, from 1 on
    Ref<Label> labelDesc;
    Ref<ScrollView> mPanel;
    Ref<Grid> grid;
    Template itemPref;

    Tabs maps;
    int mapId = 1;
    std::vector<App::Data::StartDashSteps::State> shown;
};
