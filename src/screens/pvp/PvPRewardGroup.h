#pragma once

#include "engine/scene/Node.h"

class PvPRewardInfoItem;
class ZYUIWrapContent;

// What the places of the player's league are paid every day, and the player's own.
class PvPRewardGroup : public Component {
    COMPONENT(PvPRewardGroup, Component)

    void Init();

private:
    void OnCreate() override;
    void SetMyRewardInfo(int ranking);

    Ref<ZYUIWrapContent> rwInfoWrap;
    Ref<PvPRewardInfoItem> myReward;
};
