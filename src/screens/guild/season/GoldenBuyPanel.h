#pragma once

#include "tables/rows/CGoldenbell.h"
#include "ui/panels/base/TSBasePanel.h"

class GoldenBellItem;
class Label;
class Sprite;

// Rings a golden bell, for diamonds or for the guild's gold.
class GoldenBuyPanel : public TSBasePanel {
    COMPONENT(GoldenBuyPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GOLDEN_BELL_BUY_PANEL;
        Lease<GoldenBellItem> bell;  // that will ring
        TBL::Data::CGoldenbell row;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void SetGoldenBellInfo();
    void SetBuyBtn();
    void ClickBuyBtn();
    void ClickBuyGuildGoldBtn();
    void Buy(App::Enum::ASSET money);
    void OnClickAssetPlusBtn();

    Ref<Node> GOCloseBtn, GOBuyDiaBtnGrp, GOBuyGuildGoldBtnGrp, GODiaBtnDisCover, GOGuildGoldDisCover;
    Ref<Label> LBTitle, LBRewardLabel, LBGoldenBellInfo;
    std::vector<Ref<Label>> LBDiaCost, LBGuildGoldCost;  // on the buttons, and on their covers
    Ref<Sprite> SPBellIcon, SPRewardIcon, rewardGround;

    TBL::Data::CGoldenbell item;
    Lease<GoldenBellItem> parent;
};
