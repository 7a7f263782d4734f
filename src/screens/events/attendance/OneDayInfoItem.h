#pragma once

#include "engine/scene/Node.h"

class CRewardItem;
class Label;

// A day of the attendance and its presents.
class OneDayInfoItem : public Component {
    COMPONENT(OneDayInfoItem, Component)

    void Init(int rewardGroup, int rewardDay, bool complete);

private:
    Ref<Node> goBackground, goBackgroundChecked, goGrid, goCompleteGrp;
    Ref<Label> labelDay;
    std::vector<Ref<CRewardItem>> golist;
};
