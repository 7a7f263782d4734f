#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CCandyReward.h"

class Label;

// A goal that the player may set themselves, and what it pays.
class GuildOreChallengeListItem : public Component {
    COMPONENT(GuildOreChallengeListItem, Component)

    void Init(TBL::Data::CCandyReward goal);
    void SetFocus(bool is_focus);
    int Idx() const { return idx; }

private:
    void OnClick();

    Ref<Node> focusGroup;
    Ref<Label> labelGoal, labelReward, labelBonusWeapon, labelBonusGem;
    int idx = 0;
};
