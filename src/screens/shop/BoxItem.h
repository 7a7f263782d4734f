#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CArmsBox.h"

class Label;
class Sprite;

// One thing that a box can hold: what, how many, how likely.
class BoxItem : public Component {
    COMPONENT(BoxItem, Component)
    void Show(const TBL::Data::CArmsBox& row);

private:
    Ref<Node> percentObj;
    Ref<Sprite> icon, percentBg;
    Ref<Label> labelPercent, labelName, labelAmount;
};
