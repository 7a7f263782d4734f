#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CMineRewardInfo.h"

class Label;
class Sprite;

// What the mine gives on one day of the week: whose weapons, which karma and which seals.
struct MineDay {
    RECORD(MineDay)

    void Show(const TBL::Data::CMineRewardInfo& day) const;
    // By the server's calendar, which also pays.
    static bool IsToday(const TBL::Data::CMineRewardInfo& day);

    Ref<Node> go, selectObj;
    Ref<Label> labelDay, labelAllChar;
    std::vector<Ref<Sprite>> sprIcon;
    std::vector<Ref<Node>> lvbonusRewards, sealRewards;
};
