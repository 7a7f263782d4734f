/*
 * Shows the mine's rankings for yesterday and today and a chart of what the places earn, under
 * three tabs. Opening a tab leads to SetData, which either draws the chart from the tables or asks
 * for a ranking whose reply comes to OnRecvTop. From there the list and the player's own line are
 * drawn. That line is not part of the ranking reply but comes from the Opening or from Reload.
 */
#include "screens/mine/MineDefenseRankInfoPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Places.h"
#include "model/social/Ranking.h"
#include "net/connection/Ask.h"
#include "screens/mine/UserMineDefenseRankItem.h"
#include "screens/ranks/Badges.h"
#include "screens/ranks/OwnLine.h"
#include "tables/Tables.h"
#include "tables/rows/CMineRank.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE_RECORD(MineDefenseRankInfoPanel::MineRankChart) {
    FIELD(go, labelRank, labelReward, sprMedal);
}

DESCRIBE(MineDefenseRankInfoPanel) {
    FIELD(buttonClose, buttonTabs, tabPanelList, emptyGrp, rankingGrid, objMyRankNothing, objMyRank, chartList);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using App::Net::MineRanking, App::Net::MineRankingGet;
using enum App::Enum::UI_TAB_TYPE;

constexpr int ROWS = 9;  // reused while the list scrolls

}  // namespace

void MineDefenseRankInfoPanel::OnCreate() {
    // Both days share the same two nodes, so switching between them changes only the contents and
    // the old rows stay until the reply.
    const std::vector<Ref<Node>> list = {tabPanelList.at(0), tabPanelList.at(1)};
    tabs.Bind(
        buttonTabs,
        {{TAB_MINE_YESTERDAY_RANK, list}, {TAB_MINE_TODAY_RANK, list}, {TAB_MINE_RANK_INFO, {tabPanelList.at(2)}}},
        On(this, &Self::SetData), &TabContainer::Init2);
}

void MineDefenseRankInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The own lines must be in place before the tab opens, because showing a day reads them.
    lines = data.Get<Opening>(0);
    tabs.Open(TAB_MINE_TODAY_RANK);
}

// At midnight today's list becomes yesterday's, and the player's place with it.
void MineDefenseRankInfoPanel::Reload() {
    const auto take = [self = Lease(this)](const MineRankingGet::Ack& ack) {
        App::Data::Take(ack);
        if (!self) return;
        self->lines = {.yesterday = ack.previous, .today = ack.current};
        // Opening the current tab again fetches its ranking anew, so the list and the own line
        // change together.
        self->tabs.Open(self->tabs.Now());
    };
    Ask<MineRankingGet>(Make<MineRankingGet::Req>(), take, App::Net::SILENTLY, {.mayGetLost = true});
}

void MineDefenseRankInfoPanel::SetData(Tabs::Type tab) {
    emptyGrp->SetActive(false);
    if (tab == TAB_MINE_RANK_INFO) return ShowChart();
    // Badges may arrive after the rows have been drawn, so the rows are filled once more when they
    // do.
    FetchBadges({this, [this] { rankingGrid->UpdateChildren(); }});
    Global::UI::Panel().ShowSmallConnectingPanel();
    const App::Data::Ranking::OnRecv received = [self = Lease(this), tab](const std::exception* error,
                                                                          const auto& top) {
        // The sign is taken down before the panel is checked, so it does not stay up when the
        // panel was closed while waiting.
        Global::UI::Panel().EndSmallConnectingPanel();
        if (self) self->OnRecvTop(tab, error, top);
    };
    App::Data::Ranking& ranking = Global::Data::Ranking();
    tab == TAB_MINE_YESTERDAY_RANK ? ranking.GetMinePreviousTop(received) : ranking.GetMineCurrentTop(received);
}

// A list that cannot be read leaves none, since the rows may still be those of the other day.
void MineDefenseRankInfoPanel::OnRecvTop(Tabs::Type tab, const std::exception* error,
                                         const Ref<App::Net::AckBase>& reply) {
    if (error) Global::UI::Panel().ShowErrorPanel(*error);
    // A late reply for a tab the player has left is dropped, or it would overwrite the other day's
    // list. Its error is still reported above.
    if (tabs.Now() != tab) return;
    const TopList top = error ? TopList() : reply.As<App::Net::MineRankingAck>()->ranker;
    ShowTop(top);
    // The note about an empty list appears only when the reply itself was empty, not when it
    // failed.
    emptyGrp->SetActive(!error && top.empty());
    ShowOwnPlace(top.empty() ? nullptr : tab == TAB_MINE_YESTERDAY_RANK ? lines.yesterday : lines.today);
}

void MineDefenseRankInfoPanel::ShowTop(const TopList& top) {
    // The list is copied into the function, because rows are filled again while scrolling, long
    // after this call has ended.
    const Handler<UserMineDefenseRankItem&, int> fill = [top](UserMineDefenseRankItem& row, int place) {
        row.Init(top[place]);
    };
    rankingGrid->Show<UserMineDefenseRankItem>(Template::Find("UI/MineDefense/UserMineDefenseRankItem"), ROWS,
                                               static_cast<int>(top.size()), fill);
}

void MineDefenseRankInfoPanel::ShowOwnPlace(const Ref<MineRanking>& record) {
    // A ranking of 0 means the player has no place, the same as having no record at all.
    const bool isRanked = record && record->ranking != 0;
    objMyRank->GetNode()->SetActive(isRanked);
    objMyRankNothing->SetActive(!isRanked);
    if (isRanked) objMyRank->Init(Introduce(*record));
}

void MineDefenseRankInfoPanel::ShowChart() {
    auto line = chartList.begin();
    for (const auto [idx, place] : Table::Reader().MineRank) {
        // The chart has a fixed number of lines; table rows beyond them are left out.
        if (line == chartList.end()) break;
        line->labelRank->SetText(place.ShowText());
        line->labelReward->SetText("x" + Text::Of(place.GemAmount(), "n0"));
        // The text "0" in the table stands for no medal, so it must not be used as a sprite name.
        const bool hasMedal = place.MedalIcon() != "0";
        line->sprMedal->GetNode()->SetActive(hasMedal);
        if (hasMedal) line->sprMedal->SetSpriteName(place.MedalIcon());
        ++line;
    }
}
