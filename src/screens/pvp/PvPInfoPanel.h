#pragma once

#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class Label;
class PvPPartyGroup;
class PvPRankGroup;
class PvPRewardGroup;
class RulePages;

// The lobby of duels: the party that fights them, the league, what it pays, and the rules. Duels themselves are begun
// on the road.
class PvPInfoPanel : public TSBasePanel {
    COMPONENT(PvPInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    bool ActionAndroidBackButton() override;
    void ClickCloseBtn(const Ref<Node>& sender) override;
    void UpdateAsset(App::Enum::ASSET) override { Tick(); }  // tickets may have been bought

private:
    void OnCreate() override;
    void OnTab();
    void ShowLeague();
    void Tick();
    void ClickBuyTicket();
    void OnClickBuyGem();
    void Leave(const Ref<Node>& sender);

    std::vector<Ref<TabContainer>> tabButtons;
    Ref<Node> buttonClose, buttonTicket, buttonBuyGem;
    Ref<Label> labelLeagueName, labelTickets, labelTicketTimer;
    Ref<PvPPartyGroup> contentDeckGrp;
    Ref<PvPRankGroup> contentRankGrp;
    Ref<PvPRewardGroup> contentRewardInfoGrp;
    Ref<RulePages> helpInfoPanel;

    Tabs tabs;
};
