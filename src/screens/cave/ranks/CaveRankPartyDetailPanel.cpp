/*
 * Shows the party behind one line of the ranking, with the runner's nick as the title and a row
 * for each member.
 */
#include "screens/cave/ranks/CaveRankPartyDetailPanel.h"

#include "engine/draw/Label.h"
#include "screens/ranks/ResultRankItem.h"
#include "ui/widgets/Rows.h"

DESCRIBE(CaveRankPartyDetailPanel) {
    FIELD(buttonClose, grid, labelTitle);
    CLICK(buttonClose, ClickCloseBtn);
}

void CaveRankPartyDetailPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The line and its context must both be set, since they are read without a check.
    const auto ranking = data.Get<Opening>(0).line;
    const auto& party = ranking->context->pcList;
    labelTitle->SetText(ranking->context->nick);
    const auto rows = Rows<ResultRankItem>(grid, Template::Find("UI/MineDefense/ResultRankItem"), party.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(party[i]->idx, party[i]->grade);
}
