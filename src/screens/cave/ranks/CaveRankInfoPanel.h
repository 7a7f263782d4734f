#pragma once

#include "net/records/CaveRanking.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class UserCaveRankItem;
class ZYUIWrapContent;

// Who came farthest through the caves yesterday and today, and what a place is worth. The player's own place stands
// below the list. Arguments: the player's CaveRanking of yesterday, and of today.
class CaveRankInfoPanel : public TSBasePanel {
    COMPONENT(CaveRankInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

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
};
