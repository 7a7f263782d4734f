#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CCountEventReward.h"

class Label;
class Sprite;

// The present at a certain number of lanterns.
class DailyCountItem : public Component {
    COMPONENT(DailyCountItem, Component)

    void SetData(const TBL::Data::CCountEventReward& row, int count);

private:
    Ref<Node> objReached, objCheck;
    Ref<Sprite> iconReward;
    Ref<Label> labelAccumulated, labelName, labelAmount;
};
