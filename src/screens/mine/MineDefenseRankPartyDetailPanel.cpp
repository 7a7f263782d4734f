/*
 * Fills a popup from one line of the mine's ranking: the player's nick as title, then the members
 * of playList in the first grid and those of holdList in the second. The line's context supplies
 * all three.
 */
#include "screens/mine/MineDefenseRankPartyDetailPanel.h"

#include "engine/draw/Label.h"
#include "net/records/MineRanking.h"
#include "screens/ranks/ResultRankItem.h"
#include "ui/widgets/Rows.h"

DESCRIBE(MineDefenseRankPartyDetailPanel) {
    FIELD(buttonClose, labelTitle, grids);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using Team = std::vector<Ref<App::Net::MineMember>>;

// One row is made for each member, so an empty team gives an empty grid.
void ShowTeam(const Ref<Node>& grid, const Team& team) {
    const auto rows = Rows<ResultRankItem>(grid, Template::Find("UI/MineDefense/ResultRankItem"), team.size());
    for (size_t i = 0; i < rows.size(); ++i)
        Guard("a member of a ranked team", [&] { rows[i]->Init(team[i]->idx, team[i]->Grade); });
}

}  // namespace

void MineDefenseRankPartyDetailPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const App::Net::MineRanking::Context& record = *data.Get<Opening>(0).line->context;
    labelTitle->SetText(record.nick);
    // Two grids must be bound, since at() throws when one is missing.
    ShowTeam(grids.at(0), record.playList);
    ShowTeam(grids.at(1), record.holdList);
}
