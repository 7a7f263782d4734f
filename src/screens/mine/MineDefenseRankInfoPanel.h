/*
 * Declares a ranking window that keeps the player's own lines between tab changes but no ranking
 * lists, which are fetched when a day's tab is set.
 */
#pragma once

#include <exception>

#include "net/records/MineRanking.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class Label;
class Sprite;
class UserMineDefenseRankItem;
class ZYUIWrapContent;

// Who went deepest into the mine, yesterday and today, and what a place is worth.
class MineDefenseRankInfoPanel : public TSBasePanel {
    COMPONENT(MineDefenseRankInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MINE_DEFENCE_RANK_INFO_PANEL;
        Ref<App::Net::MineRanking> yesterday, today;  // the player's own lines
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;

private:
    struct MineRankChart {
        RECORD(MineRankChart)
        Ref<Node> go;
        Ref<Label> labelRank, labelReward;
        Ref<Sprite> sprMedal;
    };
    using TopList = std::vector<Ref<App::Net::MineRanking>>;

    void OnCreate() override;
    void SetData(Tabs::Type tab);
    // The tab is the one the request was made for, which may no longer be the open one when the
    // reply comes.
    void OnRecvTop(Tabs::Type tab, const std::exception* error, const Ref<App::Net::AckBase>& reply);
    void ShowTop(const TopList& top);
    void ShowOwnPlace(const Ref<App::Net::MineRanking>& record);
    void ShowChart();

    Ref<Node> buttonClose, emptyGrp, objMyRankNothing;
    std::vector<Ref<TabContainer>> buttonTabs;
    std::vector<Ref<Node>> tabPanelList;  // the player's own place, the list, the chart
    Ref<ZYUIWrapContent> rankingGrid;
    Ref<UserMineDefenseRankItem> objMyRank;
    // Filled from the front in the order of the rank table, so the order of these lines in the
    // layout matters.
    std::vector<MineRankChart> chartList;
    Tabs tabs;
    // Reload replaces both days at once, since a new day moves today's line to yesterday.
    Opening lines;
};
