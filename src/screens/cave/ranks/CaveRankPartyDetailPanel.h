#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// With whom somebody ran through the cave. Argument: their CaveRanking.
class CaveRankPartyDetailPanel : public TSBasePanel {
    COMPONENT(CaveRankPartyDetailPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose, grid;
    Ref<Label> labelTitle;
};
