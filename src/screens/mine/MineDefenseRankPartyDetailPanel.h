#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// With whom somebody in the mine's top list went that deep. Argument: their MineRanking.
class MineDefenseRankPartyDetailPanel : public TSBasePanel {
    COMPONENT(MineDefenseRankPartyDetailPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose;
    Ref<Label> labelTitle;
    std::vector<Ref<Node>> grids;  // who fought, who waited
};
