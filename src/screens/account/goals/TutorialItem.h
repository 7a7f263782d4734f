#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CTutorial.h"

class Label;
class Sprite;

// One lesson of the road: what to reach, and the box that it brings.
class TutorialItem : public Component {
    COMPONENT(TutorialItem, Component)

    void Init(int idx);

private:
    void SetReward(TBL::Data::CTutorial mission);
    void OnClickConfirm();

    Ref<Node> onObj, offObj, GOBtnGrp;
    Ref<Label> labelCondition, LBTitle, LBReward, LBCompleteCondition;
    Ref<Sprite> SPRewardIcon, SPRewardCommonIcon, SPRewardCharIcon;

    int nowIdx = 0;
};
