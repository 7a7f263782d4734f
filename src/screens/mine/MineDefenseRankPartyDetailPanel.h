#pragma once

#include "net/records/MineRanking.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// With whom somebody in the mine's top list went that deep.
class MineDefenseRankPartyDetailPanel : public TSBasePanel {
    COMPONENT(MineDefenseRankPartyDetailPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MINE_DEFENCE_RANK_PARTY_DETAIL_PANEL;
        Ref<App::Net::MineRanking> line;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose;
    Ref<Label> labelTitle;
    std::vector<Ref<Node>> grids;  // who fought, who waited
};
