#pragma once

#include "net/records/RaidBoss.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// With whom a member of the guild fought a boss.
class RaidDamageRankPartyDetailPanel : public TSBasePanel {
    COMPONENT(RaidDamageRankPartyDetailPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::RAID_DAMAGE_RANK_PARTY_PANEL;
        Ref<App::Net::RaidBoss::Join> fight;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose;
    Ref<Label> labelTitle;
    std::vector<Ref<Node>> grids, nobody;  // of the party, of its bench
};
