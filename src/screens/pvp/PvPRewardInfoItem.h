#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CPvPReward.h"

class Label;
class Sprite;

// What some places of a league are paid every day: coins, diamonds and up to two kinds of boxes.
class PvPRewardInfoItem : public Component {
    COMPONENT(PvPRewardInfoItem, Component)

    void Init(const TBL::Data::CPvPReward& row);
    // One place instead of all that are paid the same.
    void Init(const TBL::Data::CPvPReward& row, int ranking);

private:
    void SetRank(const std::string& text, int size);
    void SetRewardItem(const TBL::Data::CPvPReward& row);

    Ref<Label> lbRanking;
    std::vector<Ref<Node>> rewards;
    std::vector<Ref<Sprite>> icons;
    std::vector<Ref<Label>> costs;
};
