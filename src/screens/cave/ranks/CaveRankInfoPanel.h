#pragma once

#include "net/records/CaveRanking.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class UserCaveRankItem;
class ZYUIWrapContent;

// Who came farthest through the caves yesterday and today, and what a place is worth. The player's own place stands
// below the list.
class CaveRankInfoPanel : public TSBasePanel {
    COMPONENT(CaveRankInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::CAVE_RANK_INFO_PANEL;
        Ref<App::Net::CaveRanking> yesterday, today;  // the player's own lines
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;

private:
    using TopList = std::vector<Ref<App::Net::CaveRanking>>;

    void OnCreate() override;
    void OnTab(Tabs::Type tab);
    void Fetch(bool ofToday);
    void ShowList(const TopList& ranker);
    void ShowOwn(const Ref<App::Net::CaveRanking>& own, bool isListed);
    void ShowChart();

    std::vector<Ref<TabContainer>> buttonTabs;
    std::vector<Ref<Node>> tabPanelList;  // by tab
    Ref<Node> buttonClose, emptyGrp, chartGrid1, chartGrid2, objMyRankNothing;
    Ref<ZYUIWrapContent> rankingGrid;
    Ref<UserCaveRankItem> myRank;

    Tabs tabs;
    Opening lines;
};
