#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// With whom a member of the guild fought a boss. Argument: that RaidBoss::Join.
class RaidDamageRankPartyDetailPanel : public TSBasePanel {
    COMPONENT(RaidDamageRankPartyDetailPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose;
    Ref<Label> labelTitle;
    std::vector<Ref<Node>> grids, nobody;  // of the party, of its bench
};
