#pragma once

#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class Label;
class RulePages;

// What the season's pot gives: to all members by what they have brought together, to the player by their own ore, and
// for the challenge they took. The other tab explains it.
class GuildRewardInfoPanel : public TSBasePanel {
    COMPONENT(GuildRewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    struct OreChallengeRewardSet {
        RECORD(OreChallengeRewardSet)
        void SetData(int amount, bool is_fail);

        Ref<Node> go, plusObj, failObj;
        Ref<Label> labelAmount;
    };

    void OnCreate() override;
    void OnTab(Tabs::Type tab);
    void Follow();
    void SetGroupRewardInfo();
    void SetSelectGroupReward();
    void SetOreTotal();
    void SetChallenge();

    Ref<TabContainer> tabInfo, tabHelp;
    Ref<Node> tabPanelInfo, tabPanelHelp, closeButton, oreChallengeSet;
    Ref<RulePages> pages;
    Ref<Label> LBGuildAllStone, labelOreChallengeInfo;
    std::vector<Ref<Label>> LabelCntList, LabelRewardList;  // by the rows of Candy_Sum_Reward
    std::vector<Ref<Node>> GOCheckList, GOArrowList;
    std::vector<Ref<Label>> LBStoneList, LBWeaponList, LBNextCntList;      // by the kinds of ore
    OreChallengeRewardSet oreChallengeRewardSet1, oreChallengeRewardSet2;  // weapons, diamonds

    Tabs tabs;
};
