#pragma once

#include "net/records/RaidBoss.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class RaidDamageRankItem;
class ZYUIWrapContent;

// Who of the guild hurt the bosses of today's two raids how much.
class RaidDamageRankPanel : public TSBasePanel {
    COMPONENT(RaidDamageRankPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

    // One member's fight, and the grade of the raid that it was in.
    struct RaidRankListItem {
        int grade = 0;
        Ref<App::Net::RaidBoss::Join> join;
    };

private:
    using Round = Ref<App::Net::RaidBoss>;

    void OnCreate() override;
    void MakeRounds();
    std::vector<RaidRankListItem> ListOf(const Round& round) const;
    void SetData(Tabs::Type tab);
    void SetTabLabel(const Ref<TabContainer>& tab, int number, const Round& round);
    void OnInitializeItem(RaidDamageRankItem& row, int place);

    Ref<Node> raidOnSet, raidOffSet, raidLeftSet, buttonClose;
    Ref<ZYUIWrapContent> wrapContents;
    Ref<TabContainer> tabAllRound, tabRound1, tabRound2;

    Tabs tabs;
    Round round1, round2;
    std::vector<RaidRankListItem> rankList;
};
