#pragma once

#include "engine/scene/Node.h"

class Label;

// Other weapons at the ends of the ways, for diamonds.
class DgForkResetItem : public Component {
    COMPONENT(DgForkResetItem, Component)

    void Init(Action onChanged);

private:
    void ClickRewardResetBtn();
    void ClickResetInfoBtn();

    Ref<Node> GODetailBtn, GOResetBtn, GOResetCoverBtn;
    Ref<Label> LBResetCost;
    Action changed;
};
