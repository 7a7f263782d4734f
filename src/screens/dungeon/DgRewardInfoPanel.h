#pragma once

#include "tables/rows/CDungeonData.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// What a dungeon gives at a depth, and how likely.
class DgRewardInfoPanel : public TSBasePanel {
    COMPONENT(DgRewardInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::DUNGEON_REWARD_INFO_PANEL;
        TBL::Data::CDungeonData dungeon;
        int level = 1;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

    // The chance of a weapon, and of the box at the end: "18.5".
    std::string ArmRatio(int grade) const;
    std::string BoxRatio(int grade) const;
    // A rate in hundredths of a percent, without the zeros at its end.
    static std::string parcent(int rate);

private:
    void SetArm(int slot, Sprite& picture, Label& text);
    void SetBox();

    Ref<Node> GOCloseBtn;
    Ref<Sprite> SPBossIcon, SPRewardIcon_1, SPRewardIcon_2, SPRewardIcon_3;
    Ref<Label> LBRewardDesc_1, LBRewardDesc_2, LBRewardDesc_3;
    TBL::Data::CDungeonData item;
    int level = 1;
};
