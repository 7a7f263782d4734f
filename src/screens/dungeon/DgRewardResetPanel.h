#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Change the rewards? What may come instead, and for how many diamonds.
class DgRewardResetPanel : public TSBasePanel {
    COMPONENT(DgRewardResetPanel, TSBasePanel)

    // The rewards at the ends of the ways, or those of a chain that is over.
    enum class PANEL_TYPE { DG_REWARD_SELECTE, DG_CLEAR_SELECTE };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::DUNGEON_REWARD_RESET_PANEL;
        PANEL_TYPE type = PANEL_TYPE::DG_REWARD_SELECTE;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void SetIcon();
    void SetBtn(const std::string& cost, bool canPay);
    void ClickResetBtn();
    void OnReset();

    Ref<Node> GOCloseBtn, GOResetBtn, GOCoverBtn;
    Ref<Label> LBDesc, LBResetCost;
    std::vector<Ref<Label>> grades;
    PANEL_TYPE panelType = PANEL_TYPE::DG_REWARD_SELECTE;
};
