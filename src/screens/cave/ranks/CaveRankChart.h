#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CCaveRank.h"

class Label;
class Sprite;

// A line of the chart that tells what a place in the cave's ranking is worth.
class CaveRankChart : public Component {
    COMPONENT(CaveRankChart, Component)

    void Init(TBL::Data::CCaveRank row);

private:
    Ref<Sprite> frame, box;
    Ref<Label> ranks, amount;
};
