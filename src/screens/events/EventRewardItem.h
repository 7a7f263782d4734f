/*
 * One row for a present: icon, name and amount, filled from a PresentFace by each SetData.
 */
#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;
struct PresentFace;

// A line of a present.
class EventRewardItem : public Component {
    COMPONENT(EventRewardItem, Component)

    void SetData(const PresentFace& face);

private:
    Ref<Sprite> iconReward;
    Ref<Label> labelName, labelAmount;
};
