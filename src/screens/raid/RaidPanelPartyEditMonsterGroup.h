#pragma once

#include "engine/scene/Node.h"
#include "screens/lobbies/BossFigure.h"

class Label;
class Progress;

// The boss beside the two parties that are made up for him.
class RaidPanelPartyEditMonsterGroup : public Component {
    COMPONENT(RaidPanelPartyEditMonsterGroup, Component)

    void Init(const TBL::Data::CGuild_Raid& raid);
    void SetHp(const TBL::Data::CGuild_Raid& raid);

private:
    Ref<Node> monsterPivot;
    Ref<Progress> sliderHp;
    Ref<Label> labelMonsterProperty, labelMonsterName, labelMonsterHp;
    BossFigure figure;
};
