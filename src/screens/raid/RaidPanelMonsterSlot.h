#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"
#include "tables/rows/CGuild_Raid.h"

class Grid;
class Label;
class Progress;
class RaidPanel;
class Sprite;

// A boss of the guild's raid: what is left of him or who beat him, and what that brings.
class RaidPanelMonsterSlot : public Component {
    COMPONENT(RaidPanelMonsterSlot, Component)

    void Init(TBL::Data::CGuild_Raid raid_data);
    int BossIdx() const { return raidData ? raidData.BossID() : 0; }
    int RaidIdx() const { return raidData.Index(); }

    // Shared with the party's page: what bounces off him, and his bar.
    static void ShowHp(const TBL::Data::CGuild_Raid& boss, const BigInteger& left, Label& label, Progress& bar);

private:
    Ref<RaidPanel> Lobby() const;
    void OnClickButtonSelect();
    void ShowRewards();
    void ShowStyle();
    std::string KillerName() const;

    Ref<Node> killMarkGroup, buttonSelect, grpHolyStone, objNightMareFrame;
    Ref<Label> labelRecommanded, labelRewards, labelMonsterName, labelMonsterProperty, labelMonsterHp, labelKiller,
        labelHolyStone;
    Ref<Progress> sliderHp;
    Ref<Sprite> iconMonster, sprProgressBar, bossIcon;
    Ref<Grid> gridInfo;

    TBL::Data::CGuild_Raid raidData;
};
