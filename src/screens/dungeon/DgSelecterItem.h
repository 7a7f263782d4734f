#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CDungeonData.h"

class Label;
class Sprite;
class ZYUISoundPlay;

// A dungeon in the list: when it opens, what it gives, how deep to go, and the way in. While it is closed a cover lies
// over all that.
class DgSelecterItem : public Component {
    COMPONENT(DgSelecterItem, Component)

    // Some dungeons are there only for an event, or while the player has a run in them.
    static bool IsListed(const TBL::Data::CDungeonData& row);

    void Init(const TBL::Data::CDungeonData& row);
    void SetData();

private:
    void OnFrame() override;
    void SetOpenDays();
    void SetLevel();
    void ClickLevelSwitch(const Ref<Node>& button);
    void ClickInfoBtn();
    void ClickEnterClick();

    Ref<Label> LBLevelInfo, LBTitle, LBRewardTitle, LBDgInfoOpen, LBDgInfoOpenWeek, LBCoverOpenWeek, LBDgEnterInfo;
    Ref<Sprite> SPInfoIcon, downBg, downSign, upBg, upSign;
    Ref<Node> SPRewardIcon, GODownBtn, GOUpBtn, GOCoverGrp, GOEventIcon;
    Ref<ZYUISoundPlay> GOEnterBtn;

    TBL::Data::CDungeonData item;
    int nowLevel = 1;
};
