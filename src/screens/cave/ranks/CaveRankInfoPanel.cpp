/*
 * Switches between yesterday's list, today's list and the chart of rewards. Each tab leads through
 * OnTab either to ShowChart, which reads only tables, or to Fetch, which asks for a list and hands
 * the answer to ShowList. The player's own lines come separately, from the opening or from Reload,
 * and ShowOwn puts the matching one below the list. They have to be stored before a tab is opened,
 * since the list's answer reads them.
 */
#include "screens/cave/ranks/CaveRankInfoPanel.h"

#include "model/caves/Caves.h"
#include "model/social/Ranking.h"
#include "net/connection/Ask.h"
#include "screens/cave/ranks/CaveRankChart.h"
#include "screens/cave/ranks/UserCaveRankItem.h"
#include "screens/ranks/Badges.h"
#include "screens/ranks/OwnLine.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(CaveRankInfoPanel) {
    FIELD(buttonTabs, tabPanelList, buttonClose, emptyGrp, chartGrid1, chartGrid2, objMyRankNothing, rankingGrid,
          myRank);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using namespace App::Net;
using enum App::Enum::UI_TAB_TYPE;

constexpr int ROWS = 9;

}  // namespace

void CaveRankInfoPanel::OnCreate() {
    tabs.Bind(buttonTabs,
              {{TAB_MINE_YESTERDAY_RANK, {tabPanelList.at(0)}},
               {TAB_MINE_TODAY_RANK, {tabPanelList.at(1)}},
               {TAB_MINE_RANK_INFO, {tabPanelList.at(2)}}},
              On(this, &Self::OnTab), &TabContainer::Init2);
}

void CaveRankInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    lines = data.Get<Opening>(0);
    tabs.Open(TAB_MINE_TODAY_RANK);
}

// At midnight today's list becomes yesterday's, and the player's place with it.
void CaveRankInfoPanel::Reload() {
    const auto take = [self = Lease(this)](const CaveRankingGet::Ack& ack) {
        // Comes before the check of the lease, so the model gets the answer even when the panel is
        // gone by then.
        App::Data::Take(ack);
        if (!self) return;
        self->lines = {.yesterday = ack.previous, .today = ack.current};
        self->tabs.Open(self->tabs.Now());
    };
    Ask<CaveRankingGet>(Make<CaveRankingGet::Req>(), take, SILENTLY, {.mayGetLost = true});
}

void CaveRankInfoPanel::OnTab(Tabs::Type tab) {
    emptyGrp->SetActive(false);
    tab == TAB_MINE_RANK_INFO ? ShowChart() : Fetch(tab == TAB_MINE_TODAY_RANK);
}

// A list that comes late does not take the place of the one that the player looks at by now. One that cannot be read
// leaves none, since the rows may still be those of the other day.
void CaveRankInfoPanel::Fetch(bool ofToday) {
    FetchBadges({this, [this] { rankingGrid->UpdateChildren(); }});
    App::UI::Panel& panels = Global::UI::Panel();
    panels.ShowSmallConnectingPanel();
    const auto show = [self = Lease(this), tab = tabs.Now()](const std::exception* error, const Ref<AckBase>& reply) {
        Global::UI::Panel().EndSmallConnectingPanel();
        if (error) Global::UI::Panel().ShowErrorPanel(*error);
        if (!self || self->tabs.Now() != tab) return;
        // On an error the reply is not read and an empty list clears the rows. ShowList then turns
        // on the notice of an empty ranking, which the next line takes back, as a failure does not
        // mean that nobody ran.
        self->ShowList(error ? TopList() : reply.As<CaveRankingAck>()->ranker);
        if (error) self->emptyGrp->SetActive(false);
    };
    App::Data::Ranking& ranking = Global::Data::Ranking();
    ofToday ? ranking.GetCaveCurrentTop(show) : ranking.GetCavePreviousTop(show);
}

void CaveRankInfoPanel::ShowList(const TopList& ranker) {
    // Holds its own copy of the list, so that a row filled after ShowList has returned still finds
    // its record.
    const Handler<UserCaveRankItem&, int> fill = [ranker](UserCaveRankItem& row, int place) {
        row.Init(ranker[place]);
    };
    rankingGrid->Show<UserCaveRankItem>(Template::Find("UI/Cave/UserCaveRankItem"), ROWS,
                                        static_cast<int>(ranker.size()), fill);
    emptyGrp->SetActive(ranker.empty());
    ShowOwn(tabs.Now() == TAB_MINE_TODAY_RANK ? lines.today : lines.yesterday, !ranker.empty());
}

void CaveRankInfoPanel::ShowOwn(const Ref<CaveRanking>& own, bool isListed) {
    // A place of 0, a missing line or an empty list all count as unranked and bring up the notice
    // instead.
    const bool isRanked = isListed && own && own->ranking > 0;
    myRank->GetNode()->SetActive(isRanked);
    objMyRankNothing->SetActive(!isRanked);
    if (isRanked) myRank->Init(Introduce(*own));
}

void CaveRankInfoPanel::ShowChart() {
    // Runs on across both grids: with five rows in the first, the second begins at table row 5.
    // Rows beyond the table's end are left untouched.
    int line = 0;
    for (const Ref<Node>& half : {chartGrid1, chartGrid2})
        for (const Ref<CaveRankChart>& row : half->GetAllBelow<CaveRankChart>())
            if (line < Table::Reader().CaveRank.Count()) row->Init(Table::Reader().CaveRank.ValueAt(line++));
}
